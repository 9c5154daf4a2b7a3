// Leads to the friends who can be asked for a life.
#pragma once

#include "social/buttons/InvitePopupButton.h"

namespace game {

class AskForLivesButton : public InvitePopupButton {
public:
    static void describe(Describe<AskForLivesButton>&);

protected:
    void openInvitations(const std::string& popup) override;
};

}
