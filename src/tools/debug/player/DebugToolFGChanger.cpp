/*
 * Shows the player's focus group and gives the act that changes it. Both the text and the button
 * follow the state of each frame, so they need no event when the profile or the groups finish
 * loading.
 */
#include "tools/debug/player/DebugToolFGChanger.h"

#include "app/focus/FocusGroupController.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/player/FocusGroupMove.h"

namespace game {

DESCRIBE(DebugToolFGChanger) {
    d.base<BaseDebugComponent>();
    d.field("inputFG", &DebugToolFGChanger::inputFG);
    d.field("currentFG", &DebugToolFGChanger::currentFG);
    d.field("button", &DebugToolFGChanger::button);
    d.call("ChangeFGOnClick", &DebugToolFGChanger::changeFGOnClick);
}

void DebugToolFGChanger::onFrame() {
    auto profile = D::i<UserProfileController>();
    auto groups = D::i<FocusGroupController>();
    bool isThere = profile && profile->userProfile()->modelLoaded();
    if (currentFG) currentFG->text = isThere ? profile->focusGroupId() : "";
    // The button needs more than the text does: the groups must be loaded as well, not just the
    // profile's model.
    if (button) button->node()->setActive(isThere && groups && groups->isLoaded());
}

void DebugToolFGChanger::changeFG(const std::string& fg) {
    // The check gets the text as it was typed, the act gets it without the blanks around it. A
    // group that isn't possible gives no act.
    if (FocusGroupMove::isPossible(fg)) ToolHand::doActs("group " + ToolHand::quoted(Text::trim(fg)));
}

}
