/*
 * Chooses one of three popups at each click, by the log-in first and then by the cached friends.
 */
#include "social/spare/ViralPopupButton.h"

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ViralPopupButton) {
    d.base<ButtonControl>();
    d.field("onlinePopup", &ViralPopupButton::onlinePopup);
    d.field("offlinePopup", &ViralPopupButton::offlinePopup);
    d.field("noFriendsPopup", &ViralPopupButton::noFriendsPopup);
}

void ViralPopupButton::click() {
    auto popups = D::i<IPopupManager>();
    auto social = D::i<ISocialNetworkService>();
    if (!social || !social->isLogIn()) return popups->openPopup(offlinePopup);
    auto friends = social->getCachedFriends(FriendsType::InAppFriends);
    // Only a list that is there and empty counts as having no friends. If none is cached yet, or
    // no popup is named for this case, the online popup opens.
    bool isAlone = friends && friends->empty() && !noFriendsPopup.empty();
    popups->openPopup(isAlone ? noFriendsPopup : onlinePopup);
}

}
