#include "lobby/scenarios/LobbyCycleController.h"

#include "core/ports/IDialogueController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Time.h"
#include "lobby/camera/CameraController.h"
#include "lobby/ports/ILobbyAnimationController.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "lobby/scenarios/BaseLobbyStartScenario.h"
#include "lobby/scenarios/WaitTopPanelAnimationScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(LobbyCycleController) { d.base<Scriptlet>().implements<ILobbyCycleController>(); }

void LobbyCycleController::onCreate() {
    SceneComponentProvider::registerComponent<ILobbyCycleController>(this);
}

// A scene whose animations nobody plays isn't ready for anything.
bool LobbyCycleController::isSomethingHappening() const {
    auto dialogues = D::i<IDialogueController>();
    auto popups = D::i<IPopupManager>();
    auto animations = S::di<ILobbyAnimationController>();
    auto panel = S::di<WaitTopPanelAnimationScenario>();
    auto start = S::di<BaseLobbyStartScenario>();
    auto camera = S::di<CameraController>();
    return holds_.isLocked() || (start && start->isExecuting()) || (camera && camera->isBusy()) ||
           (dialogues && dialogues->isConversationActive()) || (popups && popups->isPopupOpenedOrOpening()) ||
           !animations || animations->isAnimationRunned() || AbstractLobbyTutorial::isTutorialRunning() ||
           (panel && !panel->itemsEmpty()) || confirmed_ > 0;
}

void LobbyCycleController::onFrame() {
    if (confirmed_ > 0) --confirmed_;
    if (isSomethingHappening()) {
        idleTime_ = 0;
        smthHappened.raise();
    } else {
        idleTime_ += float(Time::delta());
    }
}

}
