/*
 * Opens the film's popup on a tap, before the base icon handles the same tap.
 */
#include "outreach/adverts/AdLobbyIcon.h"

#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AdLobbyIcon) { d.base<BaseLobbyIcon>(); }

void AdLobbyIcon::onButtonClick() {
    D::i<IPopupManager>()->openPopup(popupName);
    BaseLobbyIcon::onButtonClick();
}

}
