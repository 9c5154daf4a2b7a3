/*
 * Lets the player fill in a story variable and stores it when the popup is confirmed.
 * objectiveInit reads the arguments and prepares the field, showWhetherFilled follows each change,
 * and onCloseButton checks the input, writes it and closes. onBack closes without writing.
 */
#include "dialogue/ui/screen/DialogueInputFieldPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"

namespace game {

DESCRIBE(DialogueInputFieldPopup) {
    d.base<VexelUIPopup>();
    d.field("header", &DialogueInputFieldPopup::header);
    d.field("inputField", &DialogueInputFieldPopup::inputField);
    d.field("example", &DialogueInputFieldPopup::example);
    d.field("done", &DialogueInputFieldPopup::done);
    d.field("notYet", &DialogueInputFieldPopup::notYet);
    d.call("onBack", &DialogueInputFieldPopup::onBack);
}

void DialogueInputFieldPopup::objectiveInit(const PopupArguments& arguments) {
    VexelUIPopup::objectiveInit(arguments);
    // All five arguments are needed; with fewer, neither the field nor variableName_ is set.
    if (arguments.size() < 5) return;
    std::string label = arguments[0].to<std::string>();
    variableName_ = arguments[1].to<std::string>();
    bool isCleared = arguments[3].to<bool>(), mustBeFilled = arguments[4].to<bool>();
    constexpr std::string_view variable = "var=";
    if (header)
        header->text = label.starts_with(variable) ? DialogueLua::getVariable(label.substr(variable.size()))
                                                   : Localization::get(variableName_ + "_input");
    inputField->limit = arguments[2].to<int>();
    // The old value is offered for editing only if the field needn't begin empty and may be left
    // as it is.
    inputField->setText(isCleared || mustBeFilled ? "" : DialogueLua::getVariable(variableName_));
    inputField->focus();
    if (example) example->text = Localization::get(variableName_ + "_example");
    // Added after setText, so the first state has to be shown by the call below.
    inputField->onChange.add({this, [this](const std::string&) { showWhetherFilled(); }});
    showWhetherFilled();
}

void DialogueInputFieldPopup::showWhetherFilled() {
    bool isEmpty = inputField->text().empty();
    if (example) example->node()->setActive(isEmpty);
    if (done) done->interactable = !isEmpty;
    if (notYet) notYet->setActive(isEmpty);
}

// Calls the base class directly, past the checks and the writing in onCloseButton below.
void DialogueInputFieldPopup::onBack() { VexelUIPopup::onCloseButton(); }

void DialogueInputFieldPopup::onCloseButton() {
    const std::string& input = inputField->text();
    if (input.empty()) return inputField->focus();
    // Read before anything is written, for the comparison further down.
    std::string old = DialogueLua::getVariable(variableName_);
    auto variable = DialogueDatabaseController::instance()->masterDatabase()->getVariable(variableName_);
    // The database decides the type. For a number variable "abc" keeps the popup open and returns
    // to the field; a variable that the database doesn't know is stored as text.
    if (variable && variable->type() == parlivo::FieldType::Number) {
        auto number = StringTools::floatTryParse(input);
        if (!number) return inputField->focus();
        DialogueLua::setVariable(variableName_, *number);
        // The database's initial value is changed along with the Lua value.
        variable->setInitialFloatValue(float(*number));
    } else {
        DialogueLua::setVariable(variableName_, input);
    }
    // Confirming the old text unchanged asks for no new sync. The comparison is of texts: "7.0" in
    // place of "7" counts as a change.
    if (input != old) DialogueLua::setVariable(syncedLuaToServerName, false);
    // Marks the variable as answered, even if its value stayed the same.
    if (auto prefs = D::i<PersistentPrefsManager>()) prefs->set(variableName_ + "_set", "1");
    VexelUIPopup::onCloseButton();
}

}
