// A new best streak, and what it brings.
#pragma once

#include "goods/views/ResourceViewFactoryMap.h"
#include "live/events/framework/SinglePlayerEventStartPopup.h"

namespace game {

class StreakEventBonus : public SinglePlayerEventStartPopup {
public:
    std::vector<Ref<SceneNode>> rewards; // one for each stage
    Ref<ResourceViewFactoryMap> resourceFactory;

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<StreakEventBonus>&);
};

}
