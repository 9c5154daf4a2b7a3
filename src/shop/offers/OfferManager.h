// The chain of offers: one of them runs, or is planned, and how it ends decides which comes next, and when. What the player has
// bought in a run is saved with the goods; so a kill at any moment, or a store that answers late, costs nothing.
//
//   D::i<OfferManager>()->showOfferPopup(offer);        a planned one begins when the player sees it
//
// 1. An offer is planned for a time. From then on it waits for its popup.
// 2. Its run begins when that opens. It ends when all is sold, when the popup closes after a purchase, or when its time is over.
// 3. The first of its links that fits plans the next one.
//
// The game starts, and other devices' changes come in, at any point of that: checkOffers() makes one chain of it again.
#pragma once

#include "core/registry/Service.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Lock.h"
#include "goods/billing/PurchaseJournal.h"
#include "lobby/ports/IOfferController.h"
#include "shop/offers/IOfferDisplay.h"
#include "shop/offers/OfferTimer.h"
#include "shop/offers/OfferUserData.h"
#include "ui/popups/IPopupManager.h"

namespace game {

class OfferManager : public IOfferManager, public std::enable_shared_from_this<OfferManager> {
public:
    using Offer = std::shared_ptr<OfferModel>;
    using OfferState = OfferUserData::OfferState;

    void init() override;
    void deinit() override;
    void initOffers(); // at the start, and when the player's data has changed as a whole

    Offer getOffer(const std::string& name) const;
    std::vector<Offer> getOffers(OfferState state) const; // the last of the catalogue first
    OfferState getOfferState(const Offer& offer) const;
    // Of one that runs or is planned; else null.
    std::shared_ptr<OfferTimer> getOfferTimer(const Offer& offer) const;

    // A popup that can't open now says nothing of it: `aborted`.
    void showOfferPopup(const Offer& offer, Action<> closed = {}, Action<> aborted = {});
    void onOfferBecameActive(const Offer& offer);
    void registerDisplay(const Service<IOfferDisplay>& display);
    void unregisterDisplay(const Service<IOfferDisplay>& display);
    void onOfferBought(const Offer& offer);                     // all that it sells
    [[nodiscard]] Lock lockOfferExpiration(const Offer& offer); // while the store is being asked

    // What the present run has sold; and what to save with the goods, so that it counts.
    BoughtOfferInfo getBoughtInfo(const Offer& offer) const;
    static UDModifications createSoldMark(const OfferModel& offer, const std::string& productName);

    void planInsteadOfAll(const Offer& offer); // for now, in place of what runs or is planned: for tools

    Event<Offer> offerFinished;
    Event<> offersChanged; // all of them may have

    static void describe(Describe<OfferManager>&);

private:
    void start();
    void onLoading(const LoadingEventArgs& loading);
    void onServerSynced(bool isSynced);
    void onPaid(const PurchaseJournal::Bought&) { finishSold(); }
    void checkOffers();
    void followClock(); // somebody has set it
    void correctTimes();
    void finishSold();
    void resolveStuckedOffers();
    void leaveOnlyOneOfferActiveOrPlanned();
    void leaveOnly(const Offer& kept);
    std::vector<Offer> activeOrPlanned() const; // in the order of the catalogue, those that run first
    void createTimers();
    void removeTimer(const Offer& offer) { timers_.erase(offer); }
    void onOfferTimerTimedOut(ITimer* timer);
    void onOfferExpired(const Offer& offer);
    void finishOffer(const BoughtOfferInfo& info);
    UDModifications planNext(const BoughtOfferInfo& info, int64_t time) const;
    Offer getLatestPrevOfferOf(const Offer& offer) const;

    std::map<Offer, std::shared_ptr<OfferTimer>> timers_;
    std::map<Offer, Service<IOfferDisplay>> displays_;
    std::map<Offer, int> locked_;
    bool isStarted_ = false;
};

}
