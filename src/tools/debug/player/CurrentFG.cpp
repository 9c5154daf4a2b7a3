/*
 * Shows the focus group's ID from the user's profile in a toast when the tool is used; without a
 * profile controller no toast appears.
 */
#include "tools/debug/player/CurrentFG.h"

#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "data/profile/UserProfileController.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(CurrentFG) { d.base<BaseDebugTool>(); }

void CurrentFG::toolAction() {
    BaseDebugTool::toolAction();
    if (auto profile = D::i<UserProfileController>())
        Toast::log(Text::format("Current FG: {0}", profile->focusGroupId()), Toast::LogLevel::Warning, 4);
}

}
