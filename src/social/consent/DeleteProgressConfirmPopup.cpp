#include "social/consent/DeleteProgressConfirmPopup.h"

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

// The Russian word counts in any language, as the English one does.
bool DeleteProgressConfirmPopup::isTyped() const {
    std::string word = Text::lower(input->text());
    return word == "delete" || word == "удалить";
}

void DeleteProgressConfirmPopup::onInputValueChanged() {
    btnActivated->setActive(isTyped());
    btnDisabled->setActive(!isTyped());
}

void DeleteProgressConfirmPopup::okButtonClick() {
    if (isTyped()) D::i<Deletion>()->begin(Deletion::What::Progress);
}

}
