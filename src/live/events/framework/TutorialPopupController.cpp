#include "live/events/framework/TutorialPopupController.h"

#include "app/GameSceneLoader.h"

namespace game {

DESCRIBE(TutorialPopupController) {
    d.base<Scriptlet>();
    d.field("tutorials", &TutorialPopupController::tutorials);
}

void TutorialPopupController::setup(const Ref<BaseSinglePlayerEvent>& event) {
    singleEvent_ = event;
    for (auto& step : tutorials) step->e = event;
}

void TutorialPopupController::run() {
    if (isTutorialRunned_ || GameSceneLoader::hasNoLessons) return;
    for (auto& step : tutorials) {
        if (!step || (singleEvent_ && singleEvent_->isTutorialShowed(step->node()->name))) continue;
        if (!step->needToShowTutorial()) return;
        isTutorialRunned_ = true;
        step->showTutorial({this, &TutorialPopupController::onStepEnded});
        return;
    }
    isAllTutorialsCompleted_ = true;
}

// Whoever ends a step by Back is left alone until he opens the window again.
void TutorialPopupController::onStepEnded(const Ref<AbstractLobbyTutorial>& step) {
    if (singleEvent_ && !singleEvent_->isTutorialShowed(step->node()->name))
        return step->node()->setActive(false);
    isTutorialRunned_ = false;
    run();
}

}
