#include "social/consent/DeleteProgressPopup.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DeleteProgressPopup) {
    d.base<VexelUIPopup>();
    d.call("NoButtonClick", &DeleteProgressPopup::noButtonClick);
    d.call("YesButtonClick", &DeleteProgressPopup::yesButtonClick);
}

void DeleteProgressPopup::yesButtonClick() {
    D::i<IPopupManager>()->openPopup(deleteProgressConfirmPopup);
    closePopup(true);
}

}
