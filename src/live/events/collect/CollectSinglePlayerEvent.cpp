/*
 * Keeps the stall's state and rules: what burst, what was made of it, the orders and the gold
 * earned. collectLevel books a won level as collected, convertCollectedTargets turns that into
 * converted, and completeOrder trades converted pieces for gold and a step of progress. Orders go
 * from waiting_ to activeOrders_ by activateNewOrder, and a missed one returns to waiting_.
 * startNewEvent fills these fields from the parameters, loadEventProgress from what writeProgress
 * stored, so a new stored field concerns all three.
 */
#include "live/events/collect/CollectSinglePlayerEvent.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Log.h"
#include "engine/device/Prefs.h"
#include "lobby/scenarios/Visit.h"

namespace game {

// Of the amounts that devices add up; what was made stands behind the view of what it is made of.
static constexpr const char *earnedKey = "earned", *madeKey = ".made";

DESCRIBE(CollectSinglePlayerEvent) { d.base<SinglePlayerEventWithSubTargets>(); }

// The orders of the first threshold above the player's level; beyond the last one they begin anew.
std::vector<std::string> CollectSinglePlayerEvent::ordersForLevel() const {
    std::vector<std::pair<int, std::vector<std::string>>> sets;
    // A row is like "20 rrg 30!gg": the threshold, then the orders. Rows have to stand by rising
    // threshold, since the last one is taken for the highest. A row without a positive threshold
    // or without orders is left out.
    for (auto& row : getParameters().toJson("orders").childs()) {
        auto parts = Text::split(row.value(), " ");
        int threshold = parts.empty() ? 0 : Text::parse<int>(parts[0]).value_or(0);
        std::erase(parts, "");
        if (threshold > 0 && parts.size() > 1)
            sets.emplace_back(threshold, std::vector(parts.begin() + 1, parts.end()));
    }
    if (sets.empty()) return {};
    int level = Player::level();
    // With thresholds 20 and 50, level 120 becomes 120 % 50 = 20 and gets the orders of 50; level
    // 50 becomes 0 and gets those of 20.
    if (level >= sets.back().first) level %= sets.back().first;
    for (auto& [threshold, orders] : sets)
        if (level < threshold) return orders;
    return sets.back().second;
}

std::vector<std::string> CollectSinglePlayerEvent::whyIsNotReadyLog() const {
    auto missing = SinglePlayerEventWithSubTargets::whyIsNotReadyLog();
    if (levelsProgress() >= 0) return missing; // it goes on
    if (!getParameters()["targets"].count()) missing.push_back("It has no targets.");
    // A step of progress takes one served order, so there must be at least maxProgress of them.
    if (int(ordersForLevel().size()) < maxProgress()) missing.push_back("It has too few orders.");
    auto targets = getParameters()["targets"].getKeys();
    // Without a "!" find gives npos, and npos + 1 wraps to 0, so the whole order is checked;
    // "30!rrg" is checked from the first r on.
    for (auto& order : ordersForLevel())
        for (char letter : order.substr(order.find('!') + 1))
            if (std::ranges::none_of(targets, [&](auto& view) { return view[0] == letter; }))
                missing.push_back("Nobody can make the order " + order + ".");
    return missing;
}

bool CollectSinglePlayerEvent::startNewEvent() {
    elements_.clear();
    auto targets = getParameters()["targets"];
    // The amount is at least 1 because convertCollectedTargets and canBeCompleted divide by it.
    for (auto& view : targets.getKeys())
        elements_.push_back({.view = view,
                             .amount = std::max(1, targets[view].getInt("amount", 70)),
                             .price = targets[view].getInt("price", 4)});
    waiting_.clear();
    activeOrders_.clear();
    for (auto& order : ordersForLevel()) waiting_.push_back(std::make_shared<CollectEventOrder>(order));
    earned_ = 0;
    served_.clear();
    isLastIngameWon = false;
    setLoseInfoWanted(true);
    return SinglePlayerEventWithSubTargets::startNewEvent();
}

bool CollectSinglePlayerEvent::loadEventProgress() {
    if (!SinglePlayerEventWithSubTargets::loadEventProgress()) return false;
    elements_.clear();
    waiting_.clear();
    activeOrders_.clear();
    try {
        // Each target is JSON text inside a string, as writeProgress stores it, hence the second
        // parse.
        for (auto& [view, text] : progress_["targets"].members()) {
            JSONNode stored = JSONNode::parse(text.value());
            elements_.push_back({.view = view,
                                 .amount = std::max(1, stored["amount"].asInt()),
                                 .price = stored["price"].asInt(),
                                 .collected = sharedAmount(view, stored["collected"].asInt()),
                                 .converted = sharedAmount(view + madeKey, stored["converted"].asInt())});
        }
        earned_ = sharedAmount(earnedKey, progress_["earned"].asInt());
        served_.clear();
        for (auto& visitor : progress_["served"].childs()) served_.push_back(visitor.asInt());
        for (auto& order : progress_["orders"].childs())
            waiting_.push_back(std::make_shared<CollectEventOrder>(order));
        for (auto& order : progress_["active"].childs())
            activeOrders_.push_back(std::make_shared<CollectEventOrder>(order));
    } catch (const std::exception& e) {
        Log::exception(e, name() + " begins anew");
        // The lists may be half filled by now; startNewEvent clears them before it fills them.
        return false;
    }
    return !elements_.empty();
}

// The keys must be those that loadEventProgress hands to sharedAmount: the view for collected, the
// view with ".made" for converted, and "earned" for the gold.
SharedRun::Amounts CollectSinglePlayerEvent::amounts(int levelsProgress) const {
    auto amounts = SinglePlayerEventWithSubTargets::amounts(levelsProgress);
    amounts[earnedKey] = earned_;
    for (auto& element : elements_) {
        amounts[element.view] = element.collected;
        amounts[element.view + madeKey] = element.converted;
    }
    return amounts;
}

JSONNode CollectSinglePlayerEvent::writeProgress() const {
    // Parsed anew from text, so what is added below doesn't touch progress_.
    JSONNode json = JSONNode::parse(progress_.toString());
    JSONClass targets;
    for (auto& element : elements_) {
        JSONClass stored;
        stored["view"] = element.view;
        stored["amount"] = element.amount;
        stored["price"] = element.price;
        stored["collected"] = element.collected;
        stored["converted"] = element.converted;
        targets.add(element.view, JSONNode(stored.toString()));
    }
    json.add("targets", targets);
    auto write = [&](const char* key, auto& orders) {
        JSONArray list;
        for (auto& order : orders) list.add(order->toJson());
        json.add(key, list);
    };
    json.add(earnedKey, earned_);
    JSONArray served;
    for (int visitor : served_) served.add(visitor);
    json.add("served", served);
    write("orders", waiting_);
    write("active", activeOrders_);
    return json;
}

CollectedElementInfo* CollectSinglePlayerEvent::find(const std::string& view) {
    auto element = std::ranges::find(elements_, view, &CollectedElementInfo::view);
    return element == elements_.end() ? nullptr : &*element;
}

// An order's letter stands for the first letter of a view. Targets therefore need different first
// letters; otherwise the earlier one is found for both.
const CollectedElementInfo* CollectSinglePlayerEvent::findByLetter(char letter) const {
    auto element = std::ranges::find(elements_, letter, [](auto& one) { return one.view[0]; });
    return element == elements_.end() ? nullptr : &*element;
}

bool CollectSinglePlayerEvent::isConvertationPossible(const std::string& view) const {
    return std::ranges::any_of(elements_,
                               [&](auto& one) { return one.view == view && one.collected >= one.amount; });
}

int CollectSinglePlayerEvent::convertCollectedTargets(const std::string& view, int maxValue) {
    auto element = find(view);
    // Only full portions count: with an amount of 70 and 150 collected this is 2, which leaves 10
    // collected and adds 2 to converted. maxValue can lower it. An unknown view or less than one
    // portion gives 0, and nothing is saved.
    int made = element ? std::min(maxValue, element->collected / element->amount) : 0;
    if (made <= 0) return 0;
    element->collected -= made * element->amount;
    element->converted += made;
    saveEventProgress();
    return made;
}

// As many as are still needed, and no more.
int CollectSinglePlayerEvent::activateNewOrder() {
    // With 10 steps in all, 8 done and 2 orders active, nobody else comes, even if orders wait and
    // places are free.
    if (waiting_.empty() || int(activeOrders_.size()) >= amountActiveOrders ||
        int(activeOrders_.size()) + levelsProgress() >= maxProgress())
        return -1;
    auto order = waiting_.front();
    waiting_.pop_front();
    auto place = activeOrders_.end();
    // A timed order goes in before the first one it ranks ahead of, an untimed one at the end. The
    // timer has to start first, because isBefore looks at whether it runs.
    if (order->startTimer())
        place = std::ranges::find_if(activeOrders_, [&](auto& other) { return order->isBefore(*other); });
    place = activeOrders_.insert(place, order);
    int index = int(place - activeOrders_.begin());
    saveEventProgress();
    return index;
}

void CollectSinglePlayerEvent::giveOrder(const std::string& parameter) {
    activeOrders_.push_back(std::make_shared<CollectEventOrder>(parameter));
    activeOrders_.back()->startTimer();
}

bool CollectSinglePlayerEvent::canBeCompleted(int index, bool withStock) const {
    if (index < 0 || index >= int(activeOrders_.size())) return false;
    auto& order = *activeOrders_[size_t(index)];
    // A missed visitor needs nothing from the stock: completing his order only sends him back to
    // wait.
    if (order.isMissed()) return true;
    return std::ranges::all_of(order.data, [&](char letter) {
        auto element = findByLetter(letter);
        if (!element) return false;
        // Demand is counted by letter, so rrg needs 2 for r. With 1 made and 75 collected at an
        // amount of 70, r is enough only withStock: 1 + 1 = 2.
        int there = element->converted + (withStock ? element->collected / element->amount : 0);
        return there >= std::ranges::count(order.data, letter);
    });
}
bool CollectSinglePlayerEvent::orderCanBeCompletedImmediately(int index) const {
    return canBeCompleted(index, false);
}
bool CollectSinglePlayerEvent::orderCanBeCompletedBasically(int index) const {
    return canBeCompleted(index, true);
}

// Pieces of one view that the active orders want beyond those already made; missed orders don't
// count. With rrg and rg active and 1 piece made for r, it is 3 - 1 = 2. A surplus gives 0.
int CollectSinglePlayerEvent::missing(const std::string& view) const {
    int wanted = 0;
    for (auto& order : activeOrders_)
        for (char letter : order->data) {
            auto element = findByLetter(letter);
            if (element && element->view == view && !order->isMissed()) ++wanted;
        }
    auto stock = std::ranges::find(elements_, view, &CollectedElementInfo::view);
    return stock == elements_.end() ? 0 : std::max(0, wanted - stock->converted);
}

static std::shared_ptr<UDModification> goldOf(int amount) {
    return UDModification::createUDModification<ResourceModel>(
        Resources::goldResourceName, ResourceUserData::valueFieldName, {.delta = amount});
}

UDModifications CollectSinglePlayerEvent::whatItGave() const {
    UDModifications all = SinglePlayerEventWithSubTargets::whatItGave();
    if (earned_) all.insert(all.begin(), goldOf(earned_));
    return all;
}

// After a won level, once a day, its window opens by itself when a visitor can get what he wants.
void CollectSinglePlayerEvent::doNonRewardAction(Action<> done) {
    // Each success takes an order out of waiting_, so the loop ends at the latest when none is
    // left.
    while (!isFinished() && activateNewOrder() >= 0) {
    }
    addSafeIdleScenario(
        LobbyTurn::Order, [this](Action<> closed) { openRewardPopup(std::move(closed)); },
        [this] {
            return isLastIngameWon && !isFinished() && canAnyOrderBeCompleted() && Visit::isNews(name());
        });
    done();
}

void CollectSinglePlayerEvent::openRewardPopup(Action<> onClosed) {
    // Reset before the window opens, so that one won level doesn't open it again.
    isLastIngameWon = false;
    Visit::noteTold(name());
    openEventPopup(mainPopupName, std::move(onClosed));
}

bool CollectSinglePlayerEvent::canAnyOrderBeCompleted() const {
    for (int i = 0; i < int(activeOrders_.size()); ++i)
        if (orderCanBeCompletedBasically(i)) return true;
    return false;
}

void CollectSinglePlayerEvent::followClock() {
    SinglePlayerEventWithSubTargets::followClock();
    // count_if visits all orders. any_of would stop at the first corrected one and leave the later
    // ones with their old ends.
    if (std::ranges::count_if(activeOrders_, [](auto& order) { return order->followClock(); }))
        saveEventProgress();
}

// Gold, stock and progress are one change. Whoever missed his time comes back, and is no longer in a hurry.
int CollectSinglePlayerEvent::completeOrder(int index) {
    // Also turns away an index out of range. For an order that wasn't missed it ensures that each
    // letter below has an element and enough pieces, so findByLetter can't give null there.
    if (!orderCanBeCompletedImmediately(index)) return 0;
    auto order = activeOrders_[size_t(index)];
    order->stopTimer();
    activeOrders_.erase(activeOrders_.begin() + index);
    if (order->isMissed()) {
        // data no longer has the minutes in front, so the new order gets no timer. It queues
        // behind those who wait already.
        waiting_.push_back(std::make_shared<CollectEventOrder>(order->data));
        saveEventProgress();
        return 0;
    }
    int gold = 0, before = levelsProgress();
    for (char letter : order->data) {
        auto element = find(findByLetter(letter)->view);
        // With r at 4 and g at 6, rrg pays 4 + 4 + 6 = 14.
        gold += element->price;
        --element->converted;
    }
    // Stock, earned_ and served_ change before progressChanges is called, so that the progress
    // that goes with the payment can contain them.
    earned_ += gold;
    served_.push_back(order->avatarRandomIndex);
    ProductModel payment;
    payment.setModifications({goldOf(gold)});
    Claims::pay(payment, {.together = progressChanges(before + 1)});
    tellProgress(before);
    return gold;
}

void CollectSinglePlayerEvent::collectLevel() {
    // Summed up over the targets for the lobby icon, which sets it back to 0 when it takes it.
    collectedInLastLevel = 0;
    for (auto& element : elements_) {
        element.collected += temporaryCollectedData[element.view];
        collectedInLastLevel += temporaryCollectedData[element.view];
    }
    temporaryCollectedData.clear();
    isLastIngameWon = true;
    saveEventProgress();
}

static constexpr const char* dontShowHintKey = "DontShowHintPopup"; // behind the event's name

// Only the presence of the key counts, not its value; as long as nothing is stored, the hint is
// wanted.
bool CollectSinglePlayerEvent::isHintPopupWanted() const { return !Prefs::has(name() + dontShowHintKey); }

void CollectSinglePlayerEvent::setHintPopupWanted(bool isWanted) {
    if (isWanted)
        Prefs::remove(name() + dontShowHintKey);
    else
        Prefs::setInt(name() + dontShowHintKey, 1);
    Prefs::save();
}

// The amounts are tested, not just whether there are entries: looking up a view with [], as the
// sign and the moves end window do, can leave an entry with 0.
std::string CollectSinglePlayerEvent::getPreLosePopupName() const {
    bool isAnyThere =
        std::ranges::any_of(temporaryCollectedData, [](auto& element) { return element.second > 0; });
    return isAnyThere ? preLosePopupName : "";
}

}
