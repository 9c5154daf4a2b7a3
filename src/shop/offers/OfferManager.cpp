/*
 * Keeps the chain of offers going: when a run ends, the links of its offer choose the next one and
 * its start. The state is in the user data of the offers, purchases are marked in the persistent
 * prefs, and both change through UDModifications. Work begins in start(), once the entities and
 * the player's data are loaded. From then on initOffers() repairs the state and rebuilds the
 * timers after each successful sync with the server, while timers, displays and locks decide when
 * a run is finished. deinit() takes back the subscriptions and registrations.
 */
#include "shop/offers/OfferManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "shop/Events.h"

namespace game {

DESCRIBE(OfferManager) { d.implements<IOfferManager>().creates<IOfferManager>(); }

namespace {

int64_t now() { return TimeUtils::getUnixTimeStamp(); }

std::shared_ptr<AbstractGEModelManager> models() {
    auto manager = D::i<AbstractGEManager>();
    return manager ? manager->getModelManager() : nullptr;
}

// The chain goes on by itself, also while people talk.
void apply(const UDModifications& changes) {
    if (Player::data() && !changes.empty()) Player::data()->applyUDModifications(changes, {.mayWait = false});
}

void log(const std::string& text, LogType type = LogType::Error) { DebugConsole::log(text, type); }

void add(UDModifications& list, const UDModifications& more) {
    list.insert(list.end(), more.begin(), more.end());
}

// What a run remembers of a purchase: when that run began, and when the player bought.
struct SoldMark {
    // Both stay 0 if nothing can be read, and a start of 0 is no mark. A mark belongs to the run
    // with the same start, so those of former runs needn't be deleted.
    int64_t start = 0, bought = 0;

    static std::string prefOf(const OfferModel& offer, const std::string& product) {
        return "offer." + offer.name() + "." + product;
    }
    static SoldMark read(const OfferModel& offer, const std::string& product) {
        SoldMark mark;
        auto prefs = D::i<IPersistentPrefs>();
        std::istringstream(prefs ? prefs->getString(prefOf(offer, product), "") : "") >> mark.start >>
            mark.bought;
        return mark;
    }
    // Only builds the change; it is stored when the caller applies it, together with others if
    // need be.
    UDModification::Pointer change(const OfferModel& offer, const std::string& product) const {
        return UDModification::createStringUDModification<PersistentPrefModel>(
            prefOf(offer, product), PersistentPrefUserData::dataFieldName,
            Text::toText(start) + " " + Text::toText(bought));
    }
};

// E needs the three fields set here. What else it has, such as finishTime, is up to the caller.
template<class E> E eventOf(const OfferModel& offer) {
    auto data = offer.offerUserData();
    E event;
    event.offerName = offer.name();
    event.startTime = data->startTime();
    event.expirationTime = data->expirationTime();
    return event;
}

}

void OfferManager::init() {
    ComponentProvider::registerComponent<IOfferManager>(shared_from_this());
    ComponentProvider::registerComponent<OfferManager>(shared_from_this());
    auto manager = D::i<AbstractGEManager>();
    if (!manager) return log("there are no entities to take offers from");
    // If all is loaded already there may be no further loading event to wait for, so the start
    // comes at once.
    if (models() && models()->isLoaded() && Player::data() && Player::data()->isLoaded()) return start();
    manager->loadingEventHandler.add({this, &OfferManager::onLoading});
}

void OfferManager::onLoading(const LoadingEventArgs& loading) {
    if (loading.state != LoadingState::complete || isStarted_) return;
    D::i<AbstractGEManager>()->loadingEventHandler.remove({this, &OfferManager::onLoading});
    start();
}

void OfferManager::start() {
    // Has to come before initOffers(), which returns at once while this is false, as getOffers()
    // returns nothing.
    isStarted_ = true;
    Player::data()->modificationsFromServerSynced.add({this, &OfferManager::onServerSynced});
    if (auto journal = D::i<PurchaseJournal>()) journal->paid.add({this, &OfferManager::onPaid});
    DateTimeProvider::onDateTimeChanged.add({this, &OfferManager::followClock});
    initOffers();
}

void OfferManager::deinit() {
    if (auto manager = D::i<AbstractGEManager>())
        manager->loadingEventHandler.remove({this, &OfferManager::onLoading});
    if (Player::data())
        Player::data()->modificationsFromServerSynced.remove({this, &OfferManager::onServerSynced});
    if (auto journal = D::i<PurchaseJournal>()) journal->paid.remove({this, &OfferManager::onPaid});
    DateTimeProvider::onDateTimeChanged.remove({this, &OfferManager::followClock});
    isStarted_ = false;
    // The exchange empties the map before the first display closes. One that unregisters itself
    // while closing isn't found any more and can't disturb the loop.
    for (auto& [offer, display] : std::exchange(displays_, {}))
        if (display) display->closeDisplay();
    timers_.clear();
    offersChanged.raise();
    ComponentProvider::registerComponent<IOfferManager>(nullptr);
    ComponentProvider::registerComponent<OfferManager>(nullptr);
}

// Without a connection each save asks the server in vain, also that of an offer whose window has just opened.
void OfferManager::onServerSynced(bool isSynced) {
    if (isSynced) initOffers();
}

void OfferManager::initOffers() {
    if (!isStarted_) return;
    for (auto& [offer, display] : std::exchange(displays_, {}))
        if (display) display->closeDisplay();
    timers_.clear();
    // Before the timers, which are made for the offers that are active or planned after the
    // repair.
    checkOffers();
    createTimers();
    offersChanged.raise();
}

auto OfferManager::getOffer(const std::string& name) const -> Offer {
    return models() ? models()->getModel<OfferModel>(name) : nullptr;
}

auto OfferManager::getOffers(OfferState state) const -> std::vector<Offer> {
    std::vector<Offer> offers = isStarted_ ? models()->getModels<OfferModel>() : std::vector<Offer>();
    std::erase_if(offers, [&](auto& offer) { return getOfferState(offer) != state; });
    // The last model comes first, so who takes front() gets the last one of the list.
    // activeOrPlanned() turns the order back.
    std::ranges::reverse(offers);
    return offers;
}

auto OfferManager::getOfferState(const Offer& offer) const -> OfferState {
    auto data = offer ? offer->offerUserData() : nullptr;
    return data ? data->getOfferState(now()) : OfferState::somethingWrong;
}

std::shared_ptr<OfferTimer> OfferManager::getOfferTimer(const Offer& offer) const {
    auto timer = timers_.find(offer);
    return timer == timers_.end() ? nullptr : timer->second;
}

// One of them runs or is planned after this.
void OfferManager::checkOffers() {
    // The states depend on the times, so these are corrected first. Sold runs are finished before
    // the expired ones, because the loop below passes no products and would end a sold run as a
    // refused one.
    correctTimes();
    finishSold();
    for (auto& offer : getOffers(OfferState::expired))
        if (!locked_.contains(offer)) finishOffer({offer});
    size_t count = activeOrPlanned().size();
    // An expired offer that is locked still plans its successor when the lock is released, so the
    // chain isn't started anew over it.
    if (count == 0 && getOffers(OfferState::expired).empty()) resolveStuckedOffers();
    if (count > 1) leaveOnlyOneOfferActiveOrPlanned();
}

void OfferManager::followClock() {
    correctTimes();
    createTimers();
}

void OfferManager::correctTimes() {
    UDModifications changes;
    auto offers = models()->getModels<OfferModel>();
    int longestPause = 0;
    for (auto& offer : offers)
        for (auto& link : offer->links) longestPause = std::max(longestPause, link.delay);
    for (auto& offer : offers) {
        auto data = offer->offerUserData();
        if (!data) continue;
        add(changes, data->createCorrections(now(), longestPause));
        // A start in the future means that the clock was set back. Marks of that run are rewritten
        // with the present time, to fit a start that is corrected to the same time: at 900, a mark
        // of "1000 1060" becomes "900 900". The user data still has the old start here, since the
        // changes are applied together after the loop.
        if (data->startTime() <= now()) continue;
        for (auto& product : offer->currentOfferProducts())
            if (auto mark = SoldMark::read(*offer, product->productName); mark.start == data->startTime())
                changes.push_back(SoldMark{now(), now()}.change(*offer, product->productName));
    }
    apply(changes);
}

// What was paid for while nobody looked: before the game was killed, or long after the tap.
void OfferManager::finishSold() {
    // An offer on display is left alone until unregisterDisplay() calls this again. getOffers()
    // returns a list of its own, so finishOffer() may change states during the loop.
    for (auto state : {OfferState::active, OfferState::expired})
        for (auto& offer : getOffers(state)) {
            auto info = getBoughtInfo(offer);
            if (info.wasBought() && !displays_.contains(offer)) finishOffer(info);
        }
}

// Nothing runs and nothing is planned: the last one counts as refused, or else the chain begins.
void OfferManager::resolveStuckedOffers() {
    Offer last, next;
    auto offers = models()->getModels<OfferModel>();
    // The last one is the offer with the greatest next start: of 0, 300 and 100 it is the one with
    // 300. If all are 0 there is no last one, and the entry offer is taken below.
    for (auto& offer : offers)
        if (int64_t time = offer->offerUserData()->nextStartTime();
            time > (last ? last->offerUserData()->nextStartTime() : 0))
            last = offer;
    // The conditions aren't checked here. A link counts if one of them asks for an offer that
    // wasn't bought, and of several such links the last one wins, whereas planNext() takes the
    // first that fits.
    for (auto& link : last ? last->links : std::vector<OfferLinkModel>())
        for (auto& condition : link.conditions)
            if (auto bought = std::dynamic_pointer_cast<OfferBoughtLinkCondition>(condition);
                bought && !bought->isBought && !link.nextOfferModel.expired())
                next = link.nextOfferModel.lock();
    if (last && !next) log("Failed to get next offer of offer " + last->name());
    if (!next)
        if (auto entry = std::ranges::find_if(offers, &OfferModel::isEntry); entry != offers.end())
            next = *entry;
    // No offers at all is no error; offers without a way in are.
    if (!next) return offers.empty() ? void() : log("Failed to get any offer to start with");
    apply(next->offerUserData()->createOnBecameNextValidModification(now()));
}

auto OfferManager::activeOrPlanned() const -> std::vector<Offer> {
    std::vector<Offer> all;
    for (auto state : {OfferState::active, OfferState::shouldBeStarted, OfferState::soonToBeStarted}) {
        // Read backwards to restore the order of the models. Active offers come first in the
        // result, so they win a tie in leaveOnlyOneOfferActiveOrPlanned().
        auto offers = getOffers(state);
        all.insert(all.end(), offers.rbegin(), offers.rend());
    }
    return all;
}

// The one that ends last stays.
void OfferManager::leaveOnlyOneOfferActiveOrPlanned() {
    // A planned offer is judged by the end it would have: planned for 300 with a duration of 100
    // it ends at 400, so an active one that expires at 500 stays instead.
    auto endOf = [this](const Offer& offer) {
        auto data = offer->offerUserData();
        return getOfferState(offer) == OfferState::active ? data->expirationTime()
                                                          : data->nextStartTime() + offer->duration;
    };
    auto all = activeOrPlanned();
    // Needs at least one offer in the list, which checkOffers() ensures by calling this only for
    // more than one.
    leaveOnly(*std::ranges::max_element(all, {}, endOf));
}

// With null no offer is kept. The links aren't followed and no OfferFinished is sent, so the
// caller has to care for what comes next.
void OfferManager::leaveOnly(const Offer& kept) {
    UDModifications changes;
    for (auto& offer : activeOrPlanned()) {
        if (offer == kept) continue;
        auto data = offer->offerUserData();
        // An active offer ends now, but not after its expiration: expiring at 500, it ends at 450
        // if that is the time, and at 500 if it is 600.
        add(changes, getOfferState(offer) == OfferState::active
                         ? data->createFinishedModification(std::min(data->expirationTime(), now()))
                         : data->createFinishedPlannedModification());
    }
    apply(changes);
}

void OfferManager::planInsteadOfAll(const Offer& offer) {
    leaveOnly(nullptr);
    apply(offer->offerUserData()->createOnBecameNextValidModification(now()));
    // The old timers belong to offers that were just dropped, and the new one is planned for now,
    // so there is nothing to count down to.
    timers_.clear();
    offersChanged.raise();
}

// By the clock as it is now.
void OfferManager::createTimers() {
    auto create = [this](const Offer& offer, int64_t until) {
        // A timer that exists is kept and only counts anew, so a button that holds it goes on
        // showing the right time.
        auto& timer = timers_[offer];
        if (!timer) {
            timer = std::make_shared<OfferTimer>();
            timer->timeOutEvent().add({this, &OfferManager::onOfferTimerTimedOut});
        }
        // The seconds that are left: until 1600, at 1000, it counts 600.
        timer->beginCount(double(until - now()));
    };
    for (auto& offer : getOffers(OfferState::active)) create(offer, offer->offerUserData()->expirationTime());
    for (auto& offer : getOffers(OfferState::soonToBeStarted))
        create(offer, offer->offerUserData()->nextStartTime());
}

void OfferManager::onOfferTimerTimedOut(ITimer* timer) {
    // A timer that was taken out of the map meanwhile isn't found, and its call has no effect.
    auto known = std::ranges::find_if(timers_, [=](auto& entry) { return entry.second.get() == timer; });
    if (known == timers_.end()) return;
    Offer offer = known->first;
    auto held = known->second; // it is calling
    removeTimer(offer);
    // The timer of a planned offer runs out here too. Its window has opened rather than expired,
    // so only the timers are renewed.
    if (getOfferState(offer) == OfferState::expired) return onOfferExpired(offer);
    createTimers(); // the clock was set back
}

void OfferManager::onOfferExpired(const Offer& offer) {
    // A locked offer is passed over; the release of its last lock comes back here.
    if (!locked_.contains(offer)) finishOffer(getBoughtInfo(offer));
}

void OfferManager::onOfferBecameActive(const Offer& offer) {
    // Applied before the event, which reads the start and the expiration of the new run. Then the
    // timer is replaced by one that counts to the expiration.
    apply(offer->offerUserData()->createOnBecameActiveModifications(now()));
    notify(eventOf<OfferActivated>(*offer));
    removeTimer(offer);
    createTimers();
}

void OfferManager::registerDisplay(const Service<IOfferDisplay>& display) {
    auto offer = display->offer();
    if (displays_.contains(offer)) log("There is already a display for offer " + offer->name());
    // A second display takes the place of the first, which unregisterDisplay() then no longer
    // finds.
    displays_[offer] = display;
    auto event = eventOf<OfferShown>(*offer);
    event.displayName = display->displayName();
    notify(event);
}

// Who closes it after a purchase has ended the offer with that.
void OfferManager::unregisterDisplay(const Service<IOfferDisplay>& display) {
    auto known = std::ranges::find_if(displays_, [&](auto& entry) { return entry.second == display; });
    if (known == displays_.end()) return;
    displays_.erase(known);
    finishSold();
}

// Locks are counted: with two held, the first release only goes from 2 to 1. The last one has to
// erase the entry before onOfferExpired(), which skips each offer that is still in the map.
Lock OfferManager::lockOfferExpiration(const Offer& offer) {
    ++locked_[offer];
    return Lock({this, [this, offer] {
                     if (--locked_[offer] > 0) return;
                     locked_.erase(offer);
                     if (getOfferState(offer) == OfferState::expired) onOfferExpired(offer);
                 }});
}

// The change from createSoldMark() has to be applied before this, since the purchase is read back
// from the prefs. Without the mark the run would end as expired.
void OfferManager::onOfferBought(const Offer& offer) { finishOffer(getBoughtInfo(offer)); }

BoughtOfferInfo OfferManager::getBoughtInfo(const Offer& offer) const {
    BoughtOfferInfo info{offer};
    auto data = offer->offerUserData();
    // Only marks with the start of the present run count. The time of the purchase is kept between
    // the start and now: with a start of 1000, at 1200, a mark of 1500 gives 1200. If the clock is
    // behind the start, both bounds are the start, as std::clamp needs a lower bound that isn't
    // above the upper one.
    for (auto& product : offer->currentOfferProducts())
        if (auto mark = SoldMark::read(*offer, product->productName);
            mark.start && mark.start == data->startTime())
            info.boughtProducts.push_back(
                {product, std::clamp(mark.bought, mark.start, std::max(mark.start, now()))});
    return info;
}

UDModifications OfferManager::createSoldMark(const OfferModel& offer, const std::string& productName) {
    return {SoldMark{offer.offerUserData()->startTime(), now()}.change(offer, productName)};
}

void OfferManager::finishOffer(const BoughtOfferInfo& info) {
    auto& offer = info.offerModel;
    auto data = offer->offerUserData();
    // The end is the time of the latest purchase or the expiration, not the moment of this call.
    // The next start is counted from it, so time that passed unnoticed is part of the delay.
    int64_t end = info.wasBought() ? info.latestBoughtTimeStamp() : data->expirationTime();
    // The conditions of the links see the counters as they were.
    auto changes = planNext(info, end);
    add(changes, info.wasBought() ? data->createBoughtModifications(end) : data->createExpiredModification());
    removeTimer(offer);
    // The end of this run and the plan of the next go in one list, so that neither is applied
    // without the other.
    apply(changes);
    createTimers();
    // Filled after the changes are applied, as finishedTime() is read for the run that has just
    // ended.
    auto event = eventOf<OfferFinished>(*offer);
    event.finishTime = data->finishedTime();
    notify(event);
    offerFinished.raise(offer);
}

UDModifications OfferManager::planNext(const BoughtOfferInfo& info, int64_t time) const {
    auto args = LinkConditionArgs::createArgs(info);
    for (auto& link : info.offerModel->links) {
        // The first link that fits and has an offer to lead to wins; one without an offer is
        // logged and the next is tried. An end at 1000 with a delay of 600 plans the start for
        // 1600. If no link is left the list is empty, and checkOffers() can restart the chain
        // later.
        if (!link.checkConditions(args)) continue;
        bool goesBack = link.nextOfferName == OfferLinkModel::prevOfferOfThisName;
        auto next = goesBack ? getLatestPrevOfferOf(info.offerModel) : link.nextOfferModel.lock();
        if (next) return next->offerUserData()->createOnBecameNextValidModification(time + link.delay);
        log("Failed to get next offer of offer " + info.offerModel->name() + " args " + args.toString());
    }
    return {};
}

auto OfferManager::getLatestPrevOfferOf(const Offer& offer) const -> Offer {
    Offer latest;
    for (auto& one : getOffers(OfferState::inactive)) {
        bool leadsHere =
            std::ranges::any_of(one->links, [&](auto& link) { return link.nextOfferModel.lock() == offer; });
        // Starting from 0 leaves out offers without a finished run: of 0, 300 and 200 the one with
        // 300 is taken. Null if no inactive offer leads here.
        if (leadsHere &&
            one->offerUserData()->finishedTime() > (latest ? latest->offerUserData()->finishedTime() : 0))
            latest = one;
    }
    return latest;
}

void OfferManager::showOfferPopup(const Offer& offer, Action<> closed, Action<> aborted) {
    auto popups = D::i<IPopupManager>();
    // If there is no popup manager or it refuses, aborted() is called right here, so the caller
    // isn't left waiting. The handler holds its own pointer to the offer until the popup is there
    // to be set up.
    if (!popups ||
        !popups->tryOpenShopPopup(
            offer->popupNameFull(),
            {.opened = {this, [offer](const Ref<Popup>& popup) { popup.as<IOfferPopup>()->setup(offer); }},
             .closed = {this, [closed] { closed(); }},
             .aborted = {this, [aborted] { aborted(); }}},
            false))
        aborted();
}

}
