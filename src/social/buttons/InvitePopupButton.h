// Leads to the invitations; who isn't logged in to the social network, to its log-in.
#pragma once

#include "ui/popups/ButtonControl.h"

namespace game {

class InvitePopupButton : public ButtonControl {
public:
    std::string invitePopup = "InvitePopup/bv_InvitePopup",
                invitePopupByOne = "InvitePopup/bv_InviteByOnePopup", loginPopup = "LoginPopup/fm_LoginPopup";

    void click() override;
    static void describe(Describe<InvitePopupButton>&);

protected:
    virtual void openInvitations(const std::string& popup);
};

}
