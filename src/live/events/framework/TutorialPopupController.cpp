/*
 * Walks through the steps and shows the first one that the event doesn't count as showed yet; the
 * end of a step calls run() again, until none is left. A step that isn't due stops the walk. If a
 * step ends and the event still doesn't count it, isLeft_ is set and run() does nothing more.
 */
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
    bool isBroken = std::exchange(isCovered_, false) && step_; // such a step begins anew
    if (isLeft_ || (step_ && !isBroken) || GameSceneLoader::hasNoLessons) return;
    // step_ is emptied before the step is completed, so onStepEnded finds nothing in it and
    // returns at once.
    if (isBroken) std::exchange(step_, {})->completeTutorial();
    for (auto& step : tutorials) {
        if (!step || (singleEvent_ && singleEvent_->isTutorialShowed(step->node()->name))) continue;
        if (!step->needToShowTutorial()) return;
        step_ = step;
        step->showTutorial({this, &TutorialPopupController::onStepEnded});
        return;
    }
    isAllTutorialsCompleted_ = true;
}

void TutorialPopupController::onStepEnded(const Ref<AbstractLobbyTutorial>& step) {
    if (!std::exchange(step_, {})) return; // it begins anew
    isLeft_ = singleEvent_ && !singleEvent_->isTutorialShowed(step->node()->name);
    isLeft_ ? step->node()->setActive(false) : run();
}

}
