/*
 * Sends the player to a log-in or to the network's invitation popup, depending on fbFakeLogin in
 * the game settings.
 */
#include "social/spare/InviteButtonSocial.h"

#include "app/login/ModulesController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(InviteButtonSocial) {
    d.base<Scriptlet>();
    d.field("networkTag", &InviteButtonSocial::networkTag);
    d.field("invitePopupName", &InviteButtonSocial::invitePopupName);
    d.field("invitePopupPath", &InviteButtonSocial::invitePopupPath);
    d.call("Click", &InviteButtonSocial::click);
}

void InviteButtonSocial::click() {
    auto settings = D::i<GameSettings>();
    // Missing settings count as not logged in.
    if (!settings || !settings->fbFakeLogin())
        return void(D::i<ModulesController>()->login(true, networkTag));
    std::string tag = networkTag;
    // The capitals are needed for the popup's name only: with the defaults, "vk" leads to
    // "InviteFriends/RuxaInviteVK". The unsigned char matters because std::toupper is undefined
    // for negative values.
    std::ranges::transform(tag, tag.begin(), [](unsigned char c) { return char(std::toupper(c)); });
    D::i<IPopupManager>()->openPopup(invitePopupPath + "/" + invitePopupName + tag);
}

}
