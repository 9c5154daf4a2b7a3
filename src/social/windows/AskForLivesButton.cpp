/*
 * Opens the given invitation popup with the handler from InvitePopup::askForLives, so that it is
 * used for asking for lives.
 */
#include "social/windows/AskForLivesButton.h"

#include "core/registry/ComponentProvider.h"
#include "social/windows/InvitePopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(AskForLivesButton) { d.base<InvitePopupButton>(); }

void AskForLivesButton::openInvitations(const std::string& popup) {
    D::i<IPopupManager>()->openPopup(popup, {.opened = InvitePopup::askForLives()});
}

}
