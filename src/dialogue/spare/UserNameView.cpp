/*
 * Copies the story's variable "Name" into a label whenever a change of it is reported. Until then
 * the label keeps the text it has.
 */
#include "dialogue/spare/UserNameView.h"

#include "dialogue/DialogueLua.h"
#include "engine/libs/Script.h"

namespace game {

DESCRIBE(UserNameView) {
    d.base<Scriptlet>();
    d.field("view", &UserNameView::view);
}

void UserNameView::onCreate() {
    listen(DialogueLua::onVariableValueChanged, {this, &UserNameView::onVariableChanged});
}

void UserNameView::onVariableChanged(const std::string& name, const Value& value) {
    if (view && name == "Name") view->text = Script::toText(value);
}

}
