#include "social/consent/DeleteDataConfirmPopup.h"

#include "core/registry/ComponentProvider.h"
#include "social/consent/Deletion.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DeleteDataConfirmPopup) {
    d.base<VexelUIPopup>();
    d.call("NoButtonClick", &DeleteDataConfirmPopup::noButtonClick);
    d.call("YesButtonClick", &DeleteDataConfirmPopup::yesButtonClick);
}

void DeleteDataConfirmPopup::noButtonClick() {
    D::i<IPopupManager>()->openPopup(settingsPopup);
    closePopup(true);
}

void DeleteDataConfirmPopup::yesButtonClick() { D::i<Deletion>()->begin(Deletion::What::Data); }

}
