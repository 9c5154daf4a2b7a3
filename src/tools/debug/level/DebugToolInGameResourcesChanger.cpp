/*
 * Turns the typed number into a "budgets" command whose sign depends on the button:
 * addResourcesButton gives, the activate button takes.
 */
#include "tools/debug/level/DebugToolInGameResourcesChanger.h"

#include "engine/base/Text.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolInGameResourcesChanger) {
    d.base<DebugInGameDependedTool>();
    d.field("addResourcesButton", &DebugToolInGameResourcesChanger::addResourcesButton);
    d.field("delta", &DebugToolInGameResourcesChanger::delta);
}

void DebugToolInGameResourcesChanger::init() {
    DebugInGameDependedTool::init();
    if (addResourcesButton)
        addResourcesButton->onClick.add({this, &DebugToolInGameResourcesChanger::addResources});
}

void DebugToolInGameResourcesChanger::modifyResources(int sign) {
    // Text that is no whole number sends nothing. A typed 5 becomes "budgets 5" from
    // addResources() and "budgets -5" from the activate button.
    if (auto amount = Text::parse<int>(delta->text()))
        ToolHand::doActs(Text::format("budgets {0}", sign * *amount));
}

}
