// Who races against the player: names and faces of animals, drawn once for each race. No two have the same.
#pragma once

#include "core/ports/IPersistentPrefs.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SkyRaceOpponentsProfiles : public Scriptlet {
public:
    static constexpr const char *namesKey = "skyRaceOpponentsNames", *avatarsKey = "skyRaceOpponentsAvatars";

    std::vector<std::string> opponentsNames; // keys of texts
    int maxUsersCount = 0;                   // with the player, who takes the first entry

    std::vector<std::string> loadOpponentsNames() const;
    std::vector<std::string> loadOpponentsAvatars() const;
    void clearProfiles() const;

    static void describe(Describe<SkyRaceOpponentsProfiles>&);

private:
    std::vector<std::string> load(const char* key, const std::vector<std::string>& source) const;
};

}
