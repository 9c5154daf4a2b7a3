/*
 * Fills a list with the goals still open whenever a level scene has loaded, then sends "goal"
 * commands for the chosen one. The activate button raises the count and reduceButton lowers it.
 */
#include "tools/debug/level/DebugToolInGameWinConditionChanger.h"

#include "engine/base/Text.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(DebugToolInGameWinConditionChanger) {
    using T = DebugToolInGameWinConditionChanger;
    d.base<DebugInGameDependedTool>();
    d.field("popupList", &T::popupList);
    d.field("input", &T::input);
    d.field("reduceButton", &T::reduceButton);
}

void DebugToolInGameWinConditionChanger::init() {
    DebugInGameDependedTool::init();
    if (reduceButton) reduceButton->onClick.add({this, &DebugToolInGameWinConditionChanger::reduceWCCounter});
}

void DebugToolInGameWinConditionChanger::onNewInGameSceneLoaded() {
    popupList->options.clear();
    // A goal without target views has no name to send, so it is left out; otherwise its first view
    // stands for it.
    for (auto& goal : inGameCycleController()->currentUnexecutedWinConditions())
        if (!goal->targetViews().empty()) popupList->options.push_back(goal->targetViews()[0]);
    popupList->setValue(popupList->options.empty() ? -1 : 0);
}

void DebugToolInGameWinConditionChanger::change(int sign) {
    // With 3 typed, reduceButton sends "goal", the chosen name and -3. An unreadable number or an
    // empty choice sends nothing.
    auto amount = Text::parse<int>(input->text());
    if (amount && !popupList->chosen().empty())
        ToolHand::doActs(Text::format("goal {0} {1}", popupList->chosen(), sign * *amount));
}

}
