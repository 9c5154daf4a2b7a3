/*
 * Keeps one boost's choice in step with the player's resource and with the level to be played.
 * Changes of the resource, clicks and the level number all end in show(), which derives the
 * visible parts from the flags and the count. The lock wins over a choice, and an unlimited boost
 * can't be switched by a click. While the counter is frozen, the old number stays in view though
 * the resource has changed.
 */
#include "presentation/popups/PreingameBoostController.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeSpanUtil.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "goods/claims/PlayerWallet.h"
#include "models/config/FMResourcesController.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(PreingameBoostController) {
    d.base<Scriptlet>();
    d.field("resourceName", &PreingameBoostController::resourceName_).tag("names", "resources");
    d.field("purchasePopup", &PreingameBoostController::purchasePopup).tag("names", "popups");
    d.field("inactiveWidget", &PreingameBoostController::inactiveWidget);
    d.field("unlockFromLabel", &PreingameBoostController::unlockFromLabel);
    d.field("PurchaseButton", &PreingameBoostController::purchaseButton);
    d.field("countBadge", &PreingameBoostController::countBadge);
    d.field("activeLabel", &PreingameBoostController::activeLabel);
    d.field("countLabel", &PreingameBoostController::countLabel);
    d.field("infiniteResourceView", &PreingameBoostController::infiniteResourceView);
    d.call("OnEnableClick", &PreingameBoostController::onEnableClick);
}

void PreingameBoostController::onStart() {
    resource_ = PlayerWallet::of(resourceName_);
    if (resource_) {
        listen(resource_->valueChangedEvent, {this, &PreingameBoostController::onResourceChanged});
        listen(resource_->infiniteUntilChangedEvent, {this, &PreingameBoostController::onResourceChanged});
        // An unlimited boost is chosen without a click, unless the level was already set and locks
        // it.
        if (resource_->isInfinited()) setBoostUsage(true);
    }
    show();
}

int PreingameBoostController::unlockingLevelNumber() const {
    return FMResourcesController::getUnlockingLvlNumber(resourceName_);
}

void PreingameBoostController::setLevelNumber(int number) {
    // The unlocking level itself is open: with 12, level 11 is locked and 12 is not. The lock is
    // set before the choice is taken back, as setBoostUsage() looks at it.
    isLocked_ = number < unlockingLevelNumber();
    if (isLocked_) setBoostUsage(false);
    unlockFromLabel->text = Text::format(Localization::get("from_x_lvl"), unlockingLevelNumber());
    show();
}

void PreingameBoostController::setBoostUsage(bool isChosen) {
    // A change of the choice ends the wait after a purchase, so the delayed call doesn't overrule
    // what the player clicked meanwhile.
    if (isChosen != isChosen_) isBought_ = false;
    isChosen_ = isChosen && !isLocked_;
    show();
    // Raised even if nothing changed, or if the lock turned a choice down. Listeners should read
    // boostUsage() and not assume a switch.
    boostUsageChanged.raise(this);
}

void PreingameBoostController::onEnableClick() {
    if (isLocked_ || !resource_ || resource_->isInfinited()) return;
    if (resource_->balance() > 0) {
        setBoostUsage(!isChosen_);
        AudioManager::instance()->soundController().play("amuletClick");
        // The choice has already flipped here: a boost just chosen shrinks from 1.15 to its size,
        // one just dropped grows from 0.92.
        Tween::scale(node(), 1, 0.25).from(isChosen_ ? 1.15f : 0.92f).ease(Ease::OutBack).realTime();
    } else if (auto popups = D::i<IPopupManager>()) {
        popups->openPopup(purchasePopup);
    }
}

void PreingameBoostController::onResourceChanged() {
    show();
    // Any change of the resource counts as a purchase at first; chooseBought() checks after the
    // delay whether there is something to choose.
    isBought_ = true;
    Tween::call(node(), choosingDelay, {this, &PreingameBoostController::chooseBought}).realTime();
}

void PreingameBoostController::chooseBought() {
    // Of two changes within two seconds, the first call chooses the boost and thereby clears the
    // mark, so the second does nothing.
    if (isBought_ && resource_->resource()->isAvailable()) setBoostUsage(true);
}

void PreingameBoostController::onFrame() {
    if (resource_ && resource_->isInfinited())
        infiniteResourceView->text = TimeSpanUtil::getDateLabel(resource_->infiniteExpireTime(), true);
}

double PreingameBoostController::unfreeze() {
    // Calling it without a freeze before does nothing. Otherwise show() now reads the real number.
    if (std::exchange(isFrozen_, false)) show();
    return 0;
}

void PreingameBoostController::show() {
    // The buttons below follow this count too: frozen at 0, the purchase button stays until
    // unfreeze().
    if (!isFrozen_) count_ = resource_ ? resource_->value() : 0;
    bool isInfinite = resource_ && resource_->isInfinited();
    inactiveWidget->setActive(isLocked_);
    infiniteResourceView->node()->setActive(!isLocked_ && isInfinite);
    activeLabel->setActive(isChosen_ && !isInfinite);
    purchaseButton->setActive(!isLocked_ && !isInfinite && !count_);
    // An open, limited boost with 3 left shows the badge until it is chosen, then the tick takes
    // its place.
    countBadge->setActive(!isLocked_ && !isInfinite && !isChosen_ && count_);
    countLabel->text = std::to_string(count_);
}

}
