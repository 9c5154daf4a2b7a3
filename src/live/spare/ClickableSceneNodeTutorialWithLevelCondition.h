// A step that waits until the player has come so far in the event.
#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

class ClickableSceneNodeTutorialWithLevelCondition : public ClickableSceneNodeTutorial {
public:
    int requiredLevelProgress = 0;

    bool needToShowTutorial() const override {
        auto event = e.as<BaseSinglePlayerEvent>();
        return ClickableSceneNodeTutorial::needToShowTutorial() && event &&
               event->levelsProgress() >= requiredLevelProgress;
    }
    static void describe(Describe<ClickableSceneNodeTutorialWithLevelCondition>&);
};

}
