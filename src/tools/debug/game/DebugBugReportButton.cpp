/*
 * Hands the act "mail" to ToolHand, which logs it and plays it from its own onFrame().
 */
#include "tools/debug/game/DebugBugReportButton.h"

#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugBugReportButton) {
    d.base<Scriptlet>();
    d.call("OnClick", &DebugBugReportButton::onClick);
}

void DebugBugReportButton::onClick() { ToolHand::doActs("mail"); }

}
