#include "social/consent/DeleteProgressConfirmPopup.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "social/consent/Deletion.h"

namespace game {

DESCRIBE(DeleteProgressConfirmPopup) {
    using P = DeleteProgressConfirmPopup;
    d.base<VexelUIPopup>();
    d.field("BtnDisabled", &P::btnDisabled);
    d.field("BtnActivated", &P::btnActivated);
    d.field("input", &P::input);
    d.call("CancelButtonClick", &P::cancelButtonClick);
    d.call("OkButtonClick", &P::okButtonClick);
}

void DeleteProgressConfirmPopup::onCreate() {
    VexelUIPopup::onCreate();
    input->onChange.add({this, [this] { onInputValueChanged(); }});
    onInputValueChanged();
}

// The English word counts in any language.
bool DeleteProgressConfirmPopup::isTyped() const {
    std::string word = Text::lower(Text::trim(input->text())); // a phone's keyboard adds a blank
    return word == "delete" || word == Localization::get("delete_progress_word");
}

void DeleteProgressConfirmPopup::onInputValueChanged() {
    btnActivated->setActive(isTyped());
    btnDisabled->setActive(!isTyped());
}

void DeleteProgressConfirmPopup::okButtonClick() {
    if (isTyped()) D::i<Deletion>()->begin(Deletion::What::Progress);
}

}
