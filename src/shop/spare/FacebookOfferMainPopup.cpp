/*
 * Turns the buttons of a social offer's popup into calls on its offer. objectiveInit takes the
 * offer, onStart shows its product, and a close before completion counts as "not now". The log-in
 * popup leads on to another popup, while the invite popups open a page and give the reward when
 * the game has the focus again.
 */
#include "shop/spare/FacebookOfferMainPopup.h"

#include "core/registry/ComponentProvider.h"
#include "engine/device/Device.h"
#include "goods/views/RewardViews.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(FacebookOfferMainPopup) {
    d.base<VexelUIPopup>();
    d.field("factoryMap", &FacebookOfferMainPopup::factoryMap);
    d.call("OfferActionButton", &FacebookOfferMainPopup::offerActionButton);
    d.call("NotNowButton", &FacebookOfferMainPopup::notNowButton);
    d.call("NoThanksButton", &FacebookOfferMainPopup::noThanksButton);
}
DESCRIBE(LoginFBMainPopup) { d.base<FacebookOfferMainPopup>(); }
DESCRIBE(InviteMainPopup) { d.base<FacebookOfferMainPopup>(); }
DESCRIBE(InviteFBMainPopup) {
    d.base<InviteMainPopup>();
    // The data has its own name for this field, but it fills the same targetUrl as in the
    // Instagram popup.
    d.field("facebookGroupUrl", &InviteFBMainPopup::targetUrl);
}
DESCRIBE(InviteInstagramMainPopup) {
    d.base<InviteMainPopup>();
    d.field("targetUrl", &InviteInstagramMainPopup::targetUrl);
}

void FacebookOfferMainPopup::objectiveInit(const PopupArguments& arguments) {
    // An argument of another type is passed over, and offerController_ stays as it was.
    if (!arguments.empty())
        if (auto* offer = arguments[0].peek<std::shared_ptr<BaseFacebookOffer>>()) offerController_ = *offer;
}

void FacebookOfferMainPopup::onStart() {
    VexelUIPopup::onStart();
    if (!offerController_) return;
    offerController_->startCountSessions();
    if (offerController_->product()) RewardViews::show(offerController_->product(), factoryMap);
}

void FacebookOfferMainPopup::onCloseButton() {
    if (offerController_ && !offerController_->offerCompleted()) offerController_->notNowAction();
    VexelUIPopup::onCloseButton();
}

void FacebookOfferMainPopup::noThanksButton() {
    if (offerController_) offerController_->stopOffer();
    // Calls the base directly, because this class's onCloseButton could add a "not now" to an
    // offer that was just stopped.
    VexelUIPopup::onCloseButton();
}

void FacebookOfferMainPopup::onResume(PopupState previous) {
    // The offer may have been completed while another popup was on top; then there is nothing left
    // to ask.
    if (offerController_ && offerController_->offerCompleted()) return closePopup();
    VexelUIPopup::onResume(previous);
}

void LoginFBMainPopup::offerActionButton() {
    if (!Device::online()) return D::i<IPopupManager>()->openPopup(BaseFacebookOffer::noInternetPopup);
    // When the name popup closes, this one closes too, whether or not the player logged in.
    D::i<IPopupManager>()->openPopup(
        changeNamePopup, {.opened = [](const Ref<Popup>& popup) { popup->objectiveInit({Value(true)}); },
                          .closed = {this, [this](Ref<Popup>) { onCloseButton(); }}});
}

void InviteMainPopup::offerActionButton() {
    // Without a connection the flag below stays unset, so a later focus gives nothing.
    if (!Device::online()) return D::i<IPopupManager>()->openPopup(BaseFacebookOffer::noInternetPopup);
    giveReward_ = true;
    Device::openAddress(targetUrl);
}

void InviteMainPopup::onFocus(bool hasFocus) {
    // Losing the focus returns before the exchange and keeps the flag. Coming back takes it and
    // clears it, so one press gives one reward.
    if (!hasFocus || !std::exchange(giveReward_, false)) return;
    // Comes before the close, so that an offer completed by it isn't put off by onCloseButton.
    offerController_->giveReward();
    onCloseButton();
}

}
