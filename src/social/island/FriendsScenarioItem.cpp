/*
 * Offers a player who isn't logged in to connect, once per stored preference. The condition asks
 * for a network, a social service, a high enough level and preferences that are ready. The first
 * popup explains, and the answer "connect" leads on to the log-in popup. Every way out, closed or
 * aborted, ends in finishExecute().
 */
#include "social/island/FriendsScenarioItem.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"
#include "presentation/popups/ChoicePopup.h"
#include "social/friends/PlayerLevel.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FriendsScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("fromLevel", &FriendsScenarioItem::fromLevel);
    d.field("popupName", &FriendsScenarioItem::popupName).tag("names", "popups");
    d.field("loginPopup", &FriendsScenarioItem::loginPopup).tag("names", "popups");
}

bool FriendsScenarioItem::checkCondition() {
    auto social = D::i<ISocialNetworkService>();
    auto prefs = D::i<IPersistentPrefs>();
    return Device::online() && social && !social->isLogIn() && PlayerLevel::now() >= fromLevel && prefs &&
           prefs->isReady() && !prefs->getInt(shownKey, 0);
}

void FriendsScenarioItem::execute() {
    // Noted before the popup opens, so the offer doesn't come again even if it is aborted. The
    // preferences are used unchecked here because checkCondition() has made sure of them.
    D::i<IPersistentPrefs>()->setInt(shownKey, 1);
    D::i<IPopupManager>()->openPopup(popupName, {.closed = {this, &FriendsScenarioItem::onClosed},
                                                 .aborted = {this, &FriendsScenarioItem::finishExecute}});
}

void FriendsScenarioItem::onClosed(const Ref<Popup>& popup) {
    // Any other answer ends the item without a log-in popup.
    if (ChoicePopup::answerOf(popup) != "connect") return finishExecute();
    D::i<IPopupManager>()->openPopup(loginPopup, {.closed = {this, &FriendsScenarioItem::finishExecute},
                                                  .aborted = {this, &FriendsScenarioItem::finishExecute}});
}

}
