#include "presentation/popups/PreingameBoostController.h"

#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeSpanUtil.h"
#include "engine/base/Text.h"
#include "engine/motion/Tween.h"
#include "models/config/RuxaResources.h"
#include "presentation/scenarios/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(PreingameBoostController) {
    d.base<Scriptlet>();
    d.field("resourceName", &PreingameBoostController::_resourceName);
    d.field("purchasePopup", &PreingameBoostController::purchasePopup);
    d.field("inactiveWidget", &PreingameBoostController::inactiveWidget);
    d.field("unlockFromLabel", &PreingameBoostController::unlockFromLabel);
    d.field("PurchaseButton", &PreingameBoostController::PurchaseButton);
    d.field("countBadge", &PreingameBoostController::countBadge);
    d.field("activeLabel", &PreingameBoostController::_activeLabel);
    d.field("countLabel", &PreingameBoostController::countLabel);
    d.field("infiniteResourceView", &PreingameBoostController::infiniteResourceView);
    d.call("OnEnableClick", &PreingameBoostController::OnEnableClick);
}

void PreingameBoostController::onStart() {
    resource_ = PlayerWallet::Of(_resourceName);
    if (resource_) {
        resource_->ValueChangedEvent.add({this, &PreingameBoostController::onResourceChanged});
        resource_->InfiniteUntilChangedEvent.add({this, &PreingameBoostController::onResourceChanged});
        if (resource_->IsInfinited()) SetBoostUsage(true);
    }
    show();
}

void PreingameBoostController::onDestroy() {
    if (!resource_) return;
    resource_->ValueChangedEvent.remove({this, &PreingameBoostController::onResourceChanged});
    resource_->InfiniteUntilChangedEvent.remove({this, &PreingameBoostController::onResourceChanged});
}

int PreingameBoostController::UnlockingLevelNumber() const {
    return RuxaResources::GetUnlockingLvlNumber(_resourceName);
}

void PreingameBoostController::SetLevelNumber(int number) {
    isLocked_ = number < UnlockingLevelNumber();
    if (isLocked_) SetBoostUsage(false);
    unlockFromLabel->text = Text::format(Localization::Get("from_x_lvl"), UnlockingLevelNumber());
    show();
}

void PreingameBoostController::SetBoostUsage(bool isChosen) {
    if (isChosen != isChosen_) isBought_ = false;
    isChosen_ = isChosen && !isLocked_;
    show();
    BoostUsageChanged.raise(this);
}

void PreingameBoostController::OnEnableClick() {
    if (isLocked_ || !resource_ || resource_->IsInfinited()) return;
    if (resource_->Value() > 0) {
        SetBoostUsage(!isChosen_);
        AudioManager::Instance()->SoundController().Play("amuletClick");
        Tween::scale(node(), 1, 0.25).from(isChosen_ ? 1.15f : 0.92f).ease(Ease::OutBack).realTime();
    } else if (auto popups = D::I<IPopupManager>()) {
        popups->OpenPopup(purchasePopup);
    }
}

void PreingameBoostController::onResourceChanged() {
    show();
    isBought_ = true;
    Tween::call(node(), ChoosingDelay, {this, &PreingameBoostController::chooseBought}).realTime();
}

void PreingameBoostController::chooseBought() {
    if (isBought_ && resource_->Resource()->IsAvailable()) SetBoostUsage(true);
}

void PreingameBoostController::onFrame() {
    if (resource_ && resource_->IsInfinited())
        infiniteResourceView->text = TimeSpanUtil::GetDateLabel(resource_->InfiniteExpireTime(), true);
}

void PreingameBoostController::show() {
    int count = resource_ ? resource_->Value() : 0;
    bool isInfinite = resource_ && resource_->IsInfinited();
    inactiveWidget->setActive(isLocked_);
    infiniteResourceView->node()->setActive(!isLocked_ && isInfinite);
    _activeLabel->setActive(isChosen_ && !isInfinite);
    PurchaseButton->setActive(!isLocked_ && !isInfinite && !count);
    countBadge->setActive(!isLocked_ && !isInfinite && !isChosen_ && count);
    countLabel->text = std::to_string(count);
}

}
