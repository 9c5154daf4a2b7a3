// Before a loss: the reward of the streak that would end.
#pragma once

#include "live/events/framework/EventMovesEndPopup.h"

namespace game {

class StreakEventPrelosePopup : public EventMovesEndPopup {
public:
    std::vector<Ref<SceneNode>> rewards; // one for each stage

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<StreakEventPrelosePopup>&);
};

}
