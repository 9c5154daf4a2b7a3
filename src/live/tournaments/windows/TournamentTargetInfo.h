// What the next chest holds, and how much is missing for it.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "live/tournaments/windows/TournamentPopup.h"

namespace game {

class TournamentTargetInfo : public TournamentPopup {
public:
    std::vector<Ref<SceneNode>> chests; // by number
    Ref<ResourceViewFactoryMap> rewards;
    Ref<Label> missing;

    static void describe(Describe<TournamentTargetInfo>&);

protected:
    void show() override;
};

}
