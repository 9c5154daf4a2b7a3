/*
 * Lets the user pick an island object by name and then one of its states. Opening the menu lists
 * the static objects that match the input field, a click on one lists its states, and a click on a
 * state sends a command for that pair through ToolHand. currentObject_ carries the object's name
 * from the second step to the third.
 */
#include "tools/debug/island/VexelUiDebugButtonsContainer.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(VexelUiDebugButtonsContainer) {
    using T = VexelUiDebugButtonsContainer;
    d.base<DebugToolsList>();
    d.field("rootPanelForObject", &T::rootPanelForObject);
    d.field("rootPanelForStates", &T::rootPanelForStates);
    d.field("inputFieldObjectName", &T::inputFieldObjectName);
    d.call("Hide", &T::hide);
}
DESCRIBE(IsoStaticStateChanger) {
    d.base<BaseDebugTool>();
    d.field("buttonsContainer", &IsoStaticStateChanger::buttonsContainer);
    d.call("SwitchSomeState", &IsoStaticStateChanger::switchSomeState);
}

void VexelUiDebugButtonsContainer::show() {
    if (node()->isActive()) return;
    showMenu();
    if (!inputFieldObjectName) return;
    // Removed before it is added, because hide leaves the handler in place: opening the menu again
    // would otherwise make each change of the text rebuild the list twice.
    inputFieldObjectName->onChange.remove({this, &VexelUiDebugButtonsContainer::onObjectNameValueChange});
    inputFieldObjectName->onChange.add({this, &VexelUiDebugButtonsContainer::onObjectNameValueChange});
    // Fills the list at once, without waiting for the first change of the text.
    onObjectNameValueChange();
}

// The text may stand anywhere in the name, and case counts: "tree" finds "oldtree1" but not
// "Tree1". An empty field finds every static object.
void VexelUiDebugButtonsContainer::onObjectNameValueChange() {
    auto field = S::di<IsoFieldController>();
    if (!field || !inputFieldObjectName || !rootPanelForObject) return;
    std::vector<std::string> names;
    for (auto& [name, object] : field->objects())
        if (object.as<AbstractIsoStaticObject>() && name.find(inputFieldObjectName->text()) != name.npos)
            names.push_back(name);
    rootPanelForObject->show(names, {this, &VexelUiDebugButtonsContainer::onButtonClick});
}

void VexelUiDebugButtonsContainer::onButtonClick(const std::string& buttonName) {
    auto field = S::di<IsoFieldController>();
    auto thing = field ? field->getIsoFieldObjectByName(buttonName).as<AbstractIsoStaticObject>() : nullptr;
    if (!thing || !rootPanelForStates) return;
    // Set only after the object was found, so a click that fails leaves the name matching the
    // states still on show.
    currentObject_ = buttonName;
    std::vector<std::string> states;
    for (auto& state : thing->stateList()) states.push_back(state.name);
    rootPanelForStates->show(states, {this, &VexelUiDebugButtonsContainer::onStateSelected});
}

void VexelUiDebugButtonsContainer::onStateSelected(const std::string& stateName) {
    if (currentObject_.empty()) return;
    // Names are free text inside a command whose parts are separated by spaces, so both are
    // quoted.
    ToolHand::doActs("thing " + ToolHand::quoted(currentObject_) + " " + ToolHand::quoted(stateName));
}

void IsoStaticStateChanger::switchSomeState() {
    activateTool({this, &IsoStaticStateChanger::showSwitchSomeStateMenuAction});
}
void IsoStaticStateChanger::showSwitchSomeStateMenuAction() {
    if (buttonsContainer) buttonsContainer->show();
    completeAction();
}

}
