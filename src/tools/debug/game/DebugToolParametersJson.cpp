/*
 * Shows one game parameter as JSON, its key picked from a list or typed by hand. A change of the
 * parameters refills the list through updateParameters(), and onFrame() fits the sheet to the
 * text.
 */
#include "tools/debug/game/DebugToolParametersJson.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(DebugToolParametersJson) {
    d.base<BaseDebugComponent>();
    d.field("manualKey", &DebugToolParametersJson::manualKey);
    d.field("key", &DebugToolParametersJson::key);
    d.field("value", &DebugToolParametersJson::value);
    d.call("UpdateFromManualInput", &DebugToolParametersJson::updateFromManualInput);
}

void DebugToolParametersJson::init() {
    BaseDebugComponent::init();
    parameters_ = D::i<GameParameters>();
    // Without parameters nothing subscribes, so updateParameters() may use parameters_ unchecked.
    if (!parameters_) return;
    listen(parameters_->onChanged,
           {this, &DebugToolParametersJson::updateParameters}); // also in a new focus group
    key->onChange.add({this, [this](int) { updateFromDropDown(); }});
    key->setCaption("overrides");
    updateParameters();
}

void DebugToolParametersJson::updateParameters() {
    key->options = parameters_->data().getKeys();
    updateFromDropDown();
}

void DebugToolParametersJson::updateFromManualInput() {
    if (manualKey->text().empty()) return;
    key->setCaption(manualKey->text());
    updateView(manualKey->text());
}

void DebugToolParametersJson::updateView(const std::string& keyName) {
    // Typed keys arrive here even when there are no parameters, hence the check; then, as for an
    // unknown key, the text is emptied.
    bool isThere = parameters_ && parameters_->data().hasKey(keyName);
    value->text = isThere ? parameters_->data()[keyName].toJson().toString("") : "";
}

// As high as its text, so that one can scroll to its end.
void DebugToolParametersJson::onFrame() {
    auto sheet = value->node()->get<UiRect>();
    // Keeps the width and leaves 8 to spare: text 200 high makes a sheet of 208.
    Vec2 size{sheet->sizeDelta().x, value->textSize().y + 8};
    if (sheet->sizeDelta() != size) sheet->setSizeDelta(size);
}

}
