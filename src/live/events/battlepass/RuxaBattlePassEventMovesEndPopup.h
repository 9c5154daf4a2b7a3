// Before a level is lost: what a win would bring now, and what at the next try.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/framework/EventMovesEndPopup.h"

namespace game {

class RuxaBattlePassEventMovesEndPopup : public EventMovesEndPopup {
public:
    Ref<Label> currentReward, nextReward, about;

    void objectiveInit(const PopupArguments& arguments) override;
    static void describe(Describe<RuxaBattlePassEventMovesEndPopup>&);
};

}
