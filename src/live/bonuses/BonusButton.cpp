/*
 * Shows or hides a bonus icon as BonusManager decides, and opens the bonus window on a click.
 */
#include "live/bonuses/BonusButton.h"

#include "core/registry/ComponentProvider.h"
#include "live/bonuses/BonusManager.h"

namespace game {

DESCRIBE(BonusButton) {
    d.base<BaseLobbyIcon>();
    d.field("notificationObjects", &BonusButton::notificationObjects);
}

bool BonusButton::updateButtonState() {
    // The manager registers itself once its data is loaded; until then the icon stays hidden.
    auto bonuses = D::i<BonusManager>();
    bool isSeen = bonuses && bonuses->isButtonNeeded(bonusName);
    for (auto& one : notificationObjects) one->setActive(isSeen);
    // Called every second by the manager, so show() and hide() run just on a change.
    if (node()->isActive() != isSeen) isSeen ? show() : hide();
    return isSeen;
}

void BonusButton::onButtonClick() {
    BaseLobbyIcon::onButtonClick();
    if (auto bonuses = D::i<BonusManager>()) bonuses->openBonusPopup(bonusName);
}

}
