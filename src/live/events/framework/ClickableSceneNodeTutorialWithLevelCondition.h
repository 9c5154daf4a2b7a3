#pragma once

#include "live/events/framework/ClickableSceneNodeTutorial.h"

namespace game {

// A step that waits until the player has come so far in the event.
class ClickableSceneNodeTutorialWithLevelCondition : public ClickableSceneNodeTutorial {
public:
    int requiredLevelProgress = 0;

    bool needToShowTutorial() const override {
        return ClickableSceneNodeTutorial::needToShowTutorial() &&
               e->levelsProgress() >= requiredLevelProgress;
    }
    static void describe(Describe<ClickableSceneNodeTutorialWithLevelCondition>&);
};

}
