/*
 * Lists the popups of PopupsList and opens the chosen one through an "open" act, which ToolHand
 * plays.
 */
#include "tools/debug/game/DebugToolOpenAnyPopup.h"

#include "tools/debug/DebugToolsProvider.h"
#include "tools/debug/ToolHand.h"
#include "ui/popups/PopupsList.h"

namespace game {

DESCRIBE(DebugToolOpenAnyPopup) {
    d.base<BaseDebugTool>();
    d.field("inputList", &DebugToolOpenAnyPopup::inputList);
    // The cast picks the activateTool() without arguments, as another overload takes an action.
    d.call("ActivateTool", static_cast<void (BaseDebugTool::*)()>(&DebugToolOpenAnyPopup::activateTool));
}

void DebugToolOpenAnyPopup::onStart() {
    for (auto& popup : PopupsList::instance()->popupsInfo) inputList->options.push_back(popup.link.shortName);
    inputList->setValue(0);
}

void DebugToolOpenAnyPopup::toolAction() {
    openSelectedPopup();
    completeAction();
}

void DebugToolOpenAnyPopup::openSelectedPopup() {
    if (inputList->chosen().empty()) return;
    ToolHand::doActs("open " + ToolHand::quoted(inputList->chosen()));
    // The tool may also lie outside of the quick menu, and then there is nothing to close.
    if (auto menus = node()->inParents<DebugToolsProvider>()) menus->onCloseMenu();
}

}
