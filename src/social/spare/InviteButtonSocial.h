// Leads to the invitations of one network, each of which has a window of its own; who isn't logged in there is, first.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class InviteButtonSocial : public Scriptlet {
public:
    std::string networkTag = "vk", invitePopupName = "RuxaInvite", invitePopupPath = "InviteFriends";

    void click();
    static void describe(Describe<InviteButtonSocial>&);
};

}
