// The flag of a league, on the image beside it, and its name.
#pragma once

#include "core/game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace game {

class TournamentLeaguesView : public Scriptlet {
public:
    // From the lowest to the highest. The server knows them by these names.
    static constexpr std::array<std::string_view, 8> leagues{"Wood", "Iron",     "Bronze",  "Silver",
                                                             "Gold", "Platinum", "Emerald", "Ruby"};
    static std::optional<int> rankOf(std::string_view league);

    std::vector<Ref<Sprite>> flags; // by rank
    Ref<Label> title;               // may be missing

    void show(std::string_view league); // an unknown one: nothing is seen
    static void describe(Describe<TournamentLeaguesView>&);
};

}
