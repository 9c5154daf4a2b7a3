/*
 * Chooses a special offer for a lobby step, decides whether its popup or its icon may show, and
 * carries that out. checkCondition() stores the chosen offer and its answer, which the step that
 * runs afterwards relies on when it calls openPopup() or addIcon(). A popup that opens by itself
 * and one opened from the icon both end in onOpened(), which records the opening and fills the
 * window. mayOpenPopup() and mayHaveIcon() ask OfferPace, while onOpened() and addIcon() report
 * back to it.
 */
#include "shop/special/BaseSpecialOfferItem.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "shop/offers/OfferPace.h"
#include "shop/special/ISpecialOfferPopup.h"
#include "shop/special/SpecialOfferIcon.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

using PeriodicType = SpecialOfferModel::OfferPeriodicType;

DESCRIBE(BaseSpecialOfferItem) {
    d.base<AbstractScenarioItem>();
    d.field("OfferIconRef", &BaseSpecialOfferItem::offerIconRef);
}

BaseSpecialOfferItem::Offer BaseSpecialOfferItem::offerModel() {
    auto manager = D::i<SpecialOfferManager>();
    if (!manager) return {};
    // The last choice stands while it is available, even if a OneShot offer has become available
    // since.
    auto last = manager->getSpecialOffer(lastOffer_);
    if (last && last->userData->isAvailable()) return last;
    // A OneShot offer goes before the rest: the first available one ends the search, while another
    // type is kept only if it was found first. With A (OneProduct), B (ThreeProducts) and C
    // (OneShot) available in that order, C is chosen; without C it is A.
    Offer any;
    for (auto& offer : manager->getGenericSpecialOffers()) {
        if (!offer->userData->isAvailable()) continue;
        if (!any) any = offer;
        if (offer->type != SpecialOfferModel::OfferType::OneShot) continue;
        any = offer;
        break;
    }
    lastOffer_ = any ? any->name : "";
    return any;
}

bool BaseSpecialOfferItem::checkCondition() {
    // Reset before the early returns, or isPopupScenario() would go on giving the answer of an
    // earlier question.
    opensPopup_ = false;
    offer_ = offerModel();
    if (!isAvailable(offer_) || D::i<IPopupManager>()->isPopupOpenedOrOpening()) return false;
    // A missing icon bundle holds back the popup too, since GenericSpecialOfferScenarioItem::run()
    // loads the icon before it opens anything.
    if (hasIcon() && !offerIconRef.requiredBundleExists()) return false;
    opensPopup_ = mayOpenPopup(*offer_);
    return opensPopup_ || (hasIcon() && mayHaveIcon(*offer_));
}

bool BaseSpecialOfferItem::isAvailable(const Offer& offer) {
    // Only a greedy offer asks about the others: it waits while another one is active.
    return offer && offer->userData->isAvailable() && !offer->userData->isInCooldown() &&
           !(offer->greedyOffer && D::i<SpecialOfferManager>()->isAnyOtherOfferActive(offer->name));
}

bool BaseSpecialOfferItem::isNewDay(const SpecialOfferModel& offer) {
    // Compares calendar days in UTC, not a span of 24 hours. Opened at 23:50 and asked at 00:10,
    // it is a new day after twenty minutes; opened at 00:10 and asked at 23:50, it is not.
    auto now = DateTimeProvider::utcNow(), last = offer.userData->lastOpenedTime();
    using std::chrono::floor, std::chrono::days;
    return offer.offerPeriodicType == PeriodicType::Day && floor<days>(now) > floor<days>(last);
}

// Once is due until the timer has a start, Day again on each new UTC day, and GameStart as long as
// the model says that its popup wasn't opened.
bool BaseSpecialOfferItem::shouldOpenPopup(const SpecialOfferModel& offer) {
    switch (offer.offerPeriodicType) {
    case PeriodicType::Once:
        return !offer.userData->timerStartedTimestamp();
    case PeriodicType::Day:
        return isNewDay(offer);
    case PeriodicType::GameStart:
        return !offer.isPopupOpened();
    }
    return false;
}

static bool isNew(const SpecialOfferModel& offer) { return !offer.userData->timerStartedTimestamp(); }

bool BaseSpecialOfferItem::mayOpenPopup(const SpecialOfferModel& offer) {
    auto pace = D::i<OfferPace>();
    return shouldOpenPopup(offer) && pace && pace->mayOpen(isNew(offer)) && pace->mayHaveButton(offer.name) &&
           offer.isForSale();
}

bool BaseSpecialOfferItem::mayHaveIcon(const SpecialOfferModel& offer) {
    auto pace = D::i<OfferPace>();
    return offer.isActive() && pace && pace->mayHaveButton(offer.name) && offer.isForSale();
}

// `ended` hangs on both closed and aborted, so a step that waits for it also goes on when the
// popup never opens.
void BaseSpecialOfferItem::openPopup(const Offer& offer, Action<> ended) {
    auto opened = [offer](const Ref<Popup>& popup) { onOpened(offer, popup, true); };
    D::i<IPopupManager>()->openPopup(offer->popupName,
                                     {.opened = {this, opened},
                                      .closed = {this, [ended](Ref<Popup>) { ended(); }},
                                      .aborted = {this, [ended](std::string) { ended(); }}});
}

void BaseSpecialOfferItem::onIconClicked(const Offer& offer) {
    auto opened = [offer](const Ref<Popup>& popup) { onOpened(offer, popup, false); };
    D::i<IPopupManager>()->tryOpenShopPopup(offer->popupName, {.opened = {this, opened}});
}

// The player may have left the island meanwhile.
void BaseSpecialOfferItem::onOpened(const Offer& offer, const Ref<Popup>& popup, bool isByItself) {
    auto scenes = SceneLoaderManager::instance();
    auto window = popup.as<ISpecialOfferPopup>();
    // A popup that can't take an offer is closed as well. This comes before the changes below, so
    // the offer isn't recorded as opened.
    if (!window || !scenes || scenes->activeSceneType() != SceneType::Lobby) return popup->closePopup();
    auto pace = D::i<OfferPace>();
    // isNew() must be asked before setup() below: GenericSpecialOfferPopup may start the timer
    // there, and then the offer no longer counts as new.
    if (isByItself) pace->opened(offer->name, isNew(*offer));
    // OfferPace gets a point in time, not a duration: with the clock at 1000 and 600 remaining,
    // that is 1600.
    pace->takeButton(offer->name, TimeUtils::getUnixTimeStamp() + offer->userData->remainingTime());
    if (!offer->segments.empty()) offer->setProductNames(offer->productNames()); // they stay this player's
    offer->userData->setLastOpenTime();
    offer->setStartedOffer();
    window->setup(offer);
}

Ref<BaseLobbyIcon> BaseSpecialOfferItem::addIcon(const Offer& offer) {
    auto icons = S::di<LobbyIconContainerManager>();
    // Asked again here, because the popup may have been open since checkCondition(). Without an
    // icon the method returns before it takes a button.
    auto icon = icons && mayHaveIcon(*offer) ? icons->addIcon(offer->name, offerIconRef) : nullptr;
    if (!icon) return {};
    D::i<OfferPace>()->takeButton(offer->name,
                                  TimeUtils::getUnixTimeStamp() + offer->userData->remainingTime());
    if (auto special = icon.as<SpecialOfferIcon>()) special->setup(*offer);
    // The click holds its own copy of the offer, so the icon stays with this one even if the step
    // chooses another later.
    icon->init({this, [this, offer] { onIconClicked(offer); }}, offer->userData->timer(), true);
    if (!icon->node()->isActive()) icon->show();
    return icon;
}

}
