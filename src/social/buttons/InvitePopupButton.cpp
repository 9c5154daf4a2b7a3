/*
 * Turns a click into one of three popups: the log-in if no network is connected, otherwise the
 * invitations, for several friends at once if the network supports that and one by one if not.
 */
#include "social/buttons/InvitePopupButton.h"

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(InvitePopupButton) {
    d.base<ButtonControl>();
    d.field("_invitePopup", &InvitePopupButton::invitePopup);
    d.field("_invitePopupByOne", &InvitePopupButton::invitePopupByOne);
    d.field("loginPopup", &InvitePopupButton::loginPopup);
}

void InvitePopupButton::click() {
    auto social = D::i<ISocialNetworkService>();
    if (!social || !social->isLogIn()) return D::i<IPopupManager>()->openPopup(loginPopup);
    openInvitations(social->isCapabilitySupported(SocialClientCapability::MultipleInvite) ? invitePopup
                                                                                          : invitePopupByOne);
}

// Virtual, so that a subclass can open the invitations differently while click() still chooses the
// popup.
void InvitePopupButton::openInvitations(const std::string& popup) { D::i<IPopupManager>()->openPopup(popup); }

}
