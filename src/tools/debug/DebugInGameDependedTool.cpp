/*
 * Turns a board tool on and off over a running level. init() remembers the scene in which the tool
 * was made. Whenever a scene is ready, the tool is turned off and forgets its level; if it is the
 * remembered scene, a steplet waits for the level to run and then frees the button. A press ends
 * in turn(), which tints the button, locks the swaps and listens to the cells.
 */
#include "tools/debug/DebugInGameDependedTool.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/session/GridInputController.h"
#include "ui/view/DraggableRectTransform.h"

namespace game {

DESCRIBE(DebugInGameDependedTool) {
    using T = DebugInGameDependedTool;
    d.base<BaseDebugComponent>();
    d.field("activateButton", &T::activateButton);
    d.field("activeColor", &T::activeColor);
    d.field("passiveColor", &T::passiveColor);
}

void DebugInGameDependedTool::init() {
    BaseDebugComponent::init();
    auto scenes = SceneLoaderManager::instance();
    initSceneName_ = scenes->currentSceneName();
    listen(scenes->sceneReadyToShow, {this, &DebugInGameDependedTool::onActiveSceneChanged});
    if (activateButton) activateButton->onClick.add({this, &DebugInGameDependedTool::onClickActivateButton});
    // Called directly for the scene that is already there, whose signal may have passed.
    onActiveSceneChanged();
}

// A tab that was closed has ended the waiting.
void DebugInGameDependedTool::onEnable() {
    BaseDebugComponent::onEnable();
    // The name is empty until init() has run, so nothing is awaited before that.
    if (!initSceneName_.empty()) await();
}

void DebugInGameDependedTool::await() {
    // May be called at any time: it starts nothing while a level is known, the tool is inactive or
    // a wait is already running.
    if (!level_ && isActive() && !waiting_.isRunning()) waiting_ = startSteplet(waitForLevel());
}

void DebugInGameDependedTool::onActiveSceneChanged() {
    // Must come before level_ is cleared, because hearTouches() needs the level to take its
    // handlers off the cells.
    turn(false);
    level_ = nullptr;
    bool isHome = SceneLoaderManager::instance()->currentSceneName() == initSceneName_;
    // The wrapper is switched on before await(), which does nothing for an inactive tool.
    if (auto wrapper = node()->inParents<DraggableRectTransform>()) wrapper->node()->setActive(isHome);
    if (isHome) await();
}

Steplet DebugInGameDependedTool::waitForLevel() {
    if (activateButton) activateButton->interactable = false;
    Ref<FMInGameCycleController> level;
    // A level that is found but not yet resumed doesn't count, and the lookup is repeated after
    // each frame.
    while (!level || level->currentInGameState() != InGameState::resumed) {
        co_yield nullptr;
        level = S::di<FMInGameCycleController>();
    }
    level_ = level;
    if (activateButton) activateButton->interactable = true;
    onNewInGameSceneLoaded();
}

void DebugInGameDependedTool::onClickActivateButton() {
    if (level_) onClickActivateButtonInternal();
}

void DebugInGameDependedTool::tint(const Button& button, bool isOn) const {
    if (auto picture = button.target ? button.target : button.node()->get<Graphic>())
        picture->colour = isOn ? activeColor : passiveColor;
}

void DebugInGameDependedTool::turn(bool on) {
    if (isActivated_ == on) return;
    isActivated_ = on;
    if (activateButton) tint(*activateButton, on);
    // Turning on needs a level, which onClickActivateButton() has checked. Turning off puts an
    // empty Lock in place of the one held.
    swaps_ = on ? level_->gridInputController()->lockSwaps() : Lock();
    hearTouches(on);
}

void DebugInGameDependedTool::hearTouches(bool on) {
    if (!level_ || !level_->grid()) return;
    for (auto& position : level_->grid()->currentSector().allCellPositionList())
        if (on)
            position->onTouchUpEvent.add({this, &DebugInGameDependedTool::onTouchUp});
        else
            position->onTouchUpEvent.remove({this, &DebugInGameDependedTool::onTouchUp});
}

void DebugInGameDependedTool::onDestroy() { turn(false); }

}
