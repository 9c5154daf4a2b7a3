/*
 * Shows the player's focus group and takes another one from an input field. It waits frame by
 * frame until profile and groups are loaded, and a click then starts a steplet that makes the move
 * and presses play on the loader.
 */
#include "tools/spare/DebugFocusGroupChanger.h"

#include "app/focus/FocusGroupController.h"
#include "app/startup/SimpleLoaderView.h"
#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/StepletRunner.h"
#include "data/profile/UserProfileController.h"
#include "engine/scene/Scenes.h"
#include "tools/debug/player/FocusGroupMove.h"

namespace game {

DESCRIBE(DebugFocusGroupChanger) {
    d.base<Scriptlet>();
    d.field("input", &DebugFocusGroupChanger::input);
    d.field("button", &DebugFocusGroupChanger::button);
    d.field("devInd", &DebugFocusGroupChanger::devInd);
    d.field("currentFG", &DebugFocusGroupChanger::currentFG);
    d.call("NotifiOnClick", &DebugFocusGroupChanger::notifyOnClick);
}

void DebugFocusGroupChanger::onStart() {
    // Stands before the check, so the id is written even with debug UI off.
    if (devInd) devInd->text = DeviceIDHelper::get();
    if (!DebugModel::showDebugUI) return destroy(node());
    currentFG->text = "loading...";
    button->node()->setActive(false);
    startSteplet(waitForGroup());
}

Steplet DebugFocusGroupChanger::waitForGroup() {
    // Asks for the controllers anew each frame, as they needn't exist yet.
    while (!D::i<UserProfileController>() || !D::i<UserProfileController>()->userProfile()->modelLoaded())
        co_yield nullptr;
    while (!D::i<FocusGroupController>() || !D::i<FocusGroupController>()->isLoaded()) co_yield nullptr;
    auto profile = D::i<UserProfileController>()->userProfile();
    for (auto& part : {input->node(), button->node()})
        part->setActive(profile->questFocusGroupChangeAllowed());
    currentFG->text = profile->focusGroupId();
}

void DebugFocusGroupChanger::changeFG(const std::string& fg) {
    // The immortal runner carries the move on, so that it doesn't hang on this node.
    if (FocusGroupMove::isPossible(fg)) StepletRunner::immortalInstance()->runSteplet(waitForReload(fg));
}

// Holds its own copy of fg, since the caller's string may be gone after the first yield.
Steplet DebugFocusGroupChanger::waitForReload(std::string fg) {
    co_yield FocusGroupMove::move(fg);
    if (auto loader = Scenes::find<SimpleLoaderView>()) loader->onPlayButtonClicked();
}

}
