/*
 * Runs a voyage: miles fill the way to the next stop, a reached stop opens its gifts, and the
 * ticket opens the second row. The members hold the state; startNewEvent() resets them,
 * loadEventProgress() reads them and writeProgress() writes them. Payments carry progressChanges()
 * along, so members are changed before the payment is put together and put back if it fails. At
 * the end payUnseen() takes the ticket, then the stops, then the gifts, each step relying on the
 * one before.
 */
#include "live/events/battlepass/BattlePassEvent.h"

#include "app/GameSceneLoader.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/Reminders.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/resources/ResourceUserData.h"
#include "engine/base/Log.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/framework/SummedGoods.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

// Of the progress, too.
static constexpr const char *stagesKey = "stages", *scoreTableKey = "scoreTable", *attemptKey = "attempt",
                            *receivedKeys[] = {"completed", "goldcompleted"},
                            *cameKeys[] = {"came", "goldcame"}, *lastShowedKey = "lastProgress",
                            *daysAfterEndKey = "DaysAfterEnd", *milesKey = "miles";

DESCRIBE(BattlePassEvent) {
    d.base<RuxaBaseSinglePlayerEvent>();
    d.field("goldenTicketProductName", &BattlePassEvent::goldenTicketProductName).tag("names", "products");
    d.field("lifesGoldenStatusValue", &BattlePassEvent::lifesGoldenStatusValue);
}

// Written only when the stored value differs, so repeated calls cost no further write.
static void tellServerOfTicket(bool isThere) {
    constexpr const char* key = BattlePassEvent::ticketKey;
    if (auto prefs = D::i<ServerSidePrefs>(); prefs && prefs->data().getBool(key) != isThere)
        prefs->setValueToString(key, isThere ? "True" : "False");
}

void BattlePassEvent::init() {
    RuxaBaseSinglePlayerEvent::init();
    ComponentProvider::registerComponent<BattlePassEvent>(this);
    // Purchases lead to takeTicket(), as do activation, a change of scene and the end, so a ticket
    // that couldn't be taken at one moment gets another chance.
    if (auto journal = D::i<PurchaseJournal>()) listen(journal->paid, {this, &BattlePassEvent::onPurchase});
    if (auto avatars = D::i<UserAvatarContainer>()) avatars->registrateAvatarDecorator(this);
}

// One that can't give what it promises stays away.
std::string BattlePassEvent::missingPart() const {
    // Names the first thing that is missing; an empty text means that nothing is.
    auto stages = runParameters()[stagesKey].toJson();
    if (!stages.isArray() || !stages.count()) return "the parameter \"stages\"";
    // The harbour needs a bit too: 31 stops and the harbour fill the 32 bits of a row in Gifts.
    if (stages.count() > mostStages) return "room for more than " + Text::toText(mostStages) + " stops";
    if (!D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(goldenTicketProductName))
        return "the product " + goldenTicketProductName;
    // The flag is also the first index: the row for everybody begins at 0, the one with the ticket
    // at 1. Three stops need gifts 0 to 3 and 1 to 3.
    for (bool isGold : {false, true})
        for (int i = isGold; i <= stages.count(); ++i)
            if (!findReward(rewardName(i, isGold))) return "the product " + rewardName(i, isGold);
    return "";
}

bool BattlePassEvent::isReadyToActivate() const {
    if (!RuxaBaseSinglePlayerEvent::isReadyToActivate()) return false;
    auto missing = missingPart();
    if (!missing.empty()) Log::warning(name() + " doesn't begin without " + missing);
    return missing.empty();
}

bool BattlePassEvent::startNewEvent() {
    if (!RuxaBaseSinglePlayerEvent::startNewEvent()) return false;
    // claimId() begins with this prefix, so marks of earlier runs don't count for the new one.
    Claims::forget(name() + ".");
    // Must be there before claimId() is asked for, which puts the day of the end into its ids.
    progress_.add(endKey, toText(endDateTime()));
    currentStageIndex_ = attemptNumber_ = curProgress_ = 0;
    isGoldStatus_ = isEndPaid_ = false;
    for (auto& row : gifts_) row = {};
    // Only 1 means accepted, so the player has to come aboard anew.
    setIntUserDataValue(acceptedKey, -1);
    return readSettings();
}

bool BattlePassEvent::readSettings() {
    stagesTargets_.clear();
    attemptScoresTable_.clear();
    // At least one mile for each stop, for a target of 0 would count as reached without sailing.
    for (auto& miles : progress_[stagesKey].childs()) stagesTargets_.push_back(std::max(1, miles.asInt()));
    for (auto& miles : progress_[scoreTableKey].childs()) attemptScoresTable_.push_back(miles.asInt());
    if (attemptScoresTable_.empty()) attemptScoresTable_ = {3, 2};
    return !stagesTargets_.empty() && stagesCount() <= mostStages;
}

bool BattlePassEvent::loadEventProgress() {
    if (!RuxaBaseSinglePlayerEvent::loadEventProgress() || !readSettings()) return false;
    // An index equal to the number of stops is valid and means that the voyage is complete. The
    // clamp also keeps milesToStage() within the list.
    currentStageIndex_ = std::clamp(progress_[stageKey].asInt(), 0, stagesCount());
    attemptNumber_ = std::max(0, progress_[attemptKey].asInt());
    // The ticket counts if either this progress or the shared run knows of it.
    isGoldStatus_ = progress_[ticketKey].asBool() || run().sum(ticketKey) > 0;
    // Two devices may have reached another stop together, or one alone had the ticket.
    isEndPaid_ = progress_[endPaidKey].asBool() && progress_[ticketKey].asBool() == isGoldStatus_ &&
                 storedLevels(run()) < maxProgress();
    for (int row : {0, 1})
        gifts_[row] = {progress_[receivedKeys[row]].asUInt(), progress_[cameKeys[row]].asUInt()};
    return true;
}

JSONNode BattlePassEvent::writeProgress() const {
    // A fresh copy through text, so that writing leaves progress_ itself as it was.
    JSONNode json = JSONNode::parse(progress_.toString());
    json.add(stageKey, Text::toText(currentStageIndex_));
    json.add(attemptKey, Text::toText(attemptNumber_));
    json.add(ticketKey, isGoldStatus_ ? "True" : "False");
    json.add(endPaidKey, isEndPaid_ ? "True" : "False");
    for (int row : {0, 1}) {
        json.add(receivedKeys[row], Text::toText(gifts_[row].received));
        json.add(cameKeys[row], Text::toText(gifts_[row].cameByItself));
    }
    return json;
}

std::vector<std::string> BattlePassEvent::runPrefs() const {
    auto prefs = RuxaBaseSinglePlayerEvent::runPrefs();
    prefs.push_back(key(acceptedKey));
    return prefs;
}

int BattlePassEvent::milesToStage() const {
    // With targets 4, 5 and 6 and two stops reached this gives 9.
    return std::accumulate(stagesTargets_.begin(), stagesTargets_.begin() + currentStageIndex_, 0);
}

// Miles are shared as a total from the harbour, which stays comparable between devices at
// different stops: 9 to the last stop and 3 since then make 12.
SharedRun::Amounts BattlePassEvent::amounts(int levelsProgress) const {
    return {{milesKey, milesToStage() + levelsProgress},
            {ticketKey, isGoldStatus_ || run().sum(ticketKey) > 0}}; // also once it's over
}

int BattlePassEvent::storedLevels(const SharedRun& run) const {
    // The way back from amounts(): 12 in all less 9 leaves 3. If the run has fewer miles than the
    // stops reached here need, the result is 0, not negative.
    return isAllStagesCompleted() ? 0 : std::max(0, run.sum(milesKey) - milesToStage());
}

void BattlePassEvent::onReallyActivated() {
    // Comes first, because it may set the flag that is tested next.
    takeTicket();
    if (isGoldStatus_) { // an update or another device may not know of it
        PlayerWallet::apply(lifeCapacity(true));
        tellServerOfTicket(true);
    }
    RuxaBaseSinglePlayerEvent::onReallyActivated();
}

void BattlePassEvent::onSceneChanged() {
    takeTicket();
    RuxaBaseSinglePlayerEvent::onSceneChanged();
}

int BattlePassEvent::maxProgress() const {
    // After the last stop there is no target to read; 1 stands in, so the maximum is never 0.
    return isAllStagesCompleted() ? 1 : stagesTargets_[size_t(currentStageIndex_)];
}

bool BattlePassEvent::isTutorCompleted() const {
    return isTutorialShowed(tutorName) || GameSceneLoader::hasNoLessons;
}
bool BattlePassEvent::takesMiles() const {
    return isActive() && !isEndPaid_ && (isEventAccepted() || isTutorCompleted()) && !isAllStagesCompleted();
}

// Counted from 0: with a table of 3 and 2 the tries bring 3, 2, then 1. A negative number is
// treated as the first try, which prevReward() needs when no try has been counted.
int BattlePassEvent::rewardForAttempt(int attempt) const {
    size_t place = size_t(std::max(0, attempt));
    return place < attemptScoresTable_.size() ? attemptScoresTable_[place] : 1;
}

void BattlePassEvent::saveMiles(int miles) {
    // Read before the change is applied, as levelsProgress() may differ afterwards.
    int before = levelsProgress();
    PlayerWallet::apply(progressChanges(miles));
    if (miles != before) tellProgress(before);
}

void BattlePassEvent::incrementAttempt() {
    if (isNotReadyForIngame()) return;
    ++attemptNumber_;
    saveEventProgress();
}

void BattlePassEvent::inGameWin() {
    if (isNotReadyForIngame()) return;
    // incrementAttempt() has already counted this try, hence the previous reward. It must be read
    // before the reset: a win at the second try brings 2, but with the counter at 0 it would bring
    // 3.
    int miles = prevReward();
    attemptNumber_ = 0;
    addScore(miles);
}

void BattlePassEvent::addScore(int score) {
    if (!takesMiles() || score <= 0) return;
    // Gathers what the icon has yet to show, apart from the stored miles, until
    // afterShowProgress() clears it.
    curProgress_ += score;
    saveMiles(levelsProgress() + score);
    // Miles alone change the reminder only when they reach a stop.
    if (needToCompleteStage()) planReminder();
}

int BattlePassEvent::lastShowedProgress() const { return progress_[lastShowedKey].asInt(); }
void BattlePassEvent::setLastShowedProgress(int miles) {
    if (miles == lastShowedProgress()) return;
    progress_.add(lastShowedKey, miles);
    saveEventProgress();
}

// What is too much counts for the next stop.
bool BattlePassEvent::completeStage() {
    if (!needToCompleteStage()) return false;
    // Taken before the index moves on, since maxProgress() then belongs to the next stop. With 6
    // miles and a target of 4, 2 remain. One call completes one stop, even if the rest would reach
    // another.
    int rest = levelsProgress() - maxProgress();
    ++currentStageIndex_;
    progress_.add(lastShowedKey, 0);
    curProgress_ = 0;
    // Follows the new index, so the total stays the same: 0 + 6 before, 4 + 2 after. Behind the
    // last stop the rest is dropped.
    saveMiles(isAllStagesCompleted() ? 0 : rest);
    planReminder();
    somethingChangedEvent.raise();
    return true;
}

std::string BattlePassEvent::rewardName(int index, bool isGold) {
    return (isGold ? "battle_pass_gold_reward_stage_" : "battle_pass_reward_stage_") + Text::toText(index);
}
std::shared_ptr<ProductModel> BattlePassEvent::findReward(const std::string& productName) const {
    return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(productName);
}
std::shared_ptr<ProductModel> BattlePassEvent::rewardProduct(int index, bool isGold) const {
    return isGold && !index ? nullptr : findReward(rewardName(index, isGold)); // there the ticket lies
}

// Stop, row and the day of the end make up the id, so the same stop of a run with another last day
// has another one. Number 0 of the gold row has no gift, and takeTicket() uses that id for the
// ticket.
std::string BattlePassEvent::claimId(int index, bool isGold) const {
    return name() + "." + toText(progress_[endKey].asDateTime(), "yyyy-MM-dd") + (isGold ? ".gold." : ".") +
           Text::toText(index);
}

bool BattlePassEvent::isRewardReceived(int index, bool isGold) const {
    // The shift brings the bit of this stop to the lowest place: 5 is binary 101, so stops 0 and 2
    // are received. A paid claim counts even if the bit is missing.
    return gifts_[isGold].received >> index & 1 || Claims::isPaid(claimId(index, isGold));
}
// The harbour, 0, has a gift for everybody from the beginning, but none for the ticket.
bool BattlePassEvent::rewardCanBeReceived(int index, bool isGold) const {
    return index >= 0 && index <= currentStageIndex_ && (!isGold || (isGoldStatus_ && index > 0)) &&
           !isRewardReceived(index, isGold);
}

bool BattlePassEvent::receiveReward(int index, bool isGold) {
    auto product = rewardProduct(index, isGold);
    if (!product || !rewardCanBeReceived(index, isGold)) return false;
    auto before = gifts_[isGold];
    // Set before progressChanges() is called, so that the gift and the note that it was received
    // are stored in one payment.
    gifts_[isGold].received |= 1u << index;
    std::string gift = claimId(index, isGold);
    Claim claim{.id = gift, .mark = gift, .together = progressChanges(levelsProgress())};
    if (!Claims::pay(*product, claim)) {
        // Nothing was paid, so the gift has to remain open.
        gifts_[isGold] = before;
        return false;
    }
    planReminder();
    somethingChangedEvent.raise();
    return true;
}

bool BattlePassEvent::isAllAvailableRewardsReceived() const {
    for (int i = 0; i <= currentStageIndex_; ++i)
        if (rewardCanBeReceived(i, false) || rewardCanBeReceived(i, true)) return false;
    return true;
}
// Without the ticket this is never true, as the second row is still to be had.
bool BattlePassEvent::isAllRewardsReceived() const {
    return isGoldStatus_ && isAllStagesCompleted() && isAllAvailableRewardsReceived();
}

// Of what waits on the chart, or will once the boat is there.
void BattlePassEvent::planReminder() const {
    constexpr const char* reminder = "voyage_gift";
    if (isActive() && (needToCompleteStage() || !isAllAvailableRewardsReceived()))
        Reminders::plan(reminder, TimeUtils::daySeconds, secondsToEnd());
    else
        Reminders::cancel(reminder);
}

// All that was earned and not taken, as one change.
void BattlePassEvent::receiveAllRewards() {
    // The end is paid once in a run; payUnseen() may be called again without harm to the gifts.
    if (isEndPaid_) return;
    const Gifts before[] = {gifts_[0], gifts_[1]};
    UDModifications goods, marks;
    for (int i = 0; i <= currentStageIndex_; ++i)
        for (bool isGold : {false, true}) {
            if (!rewardCanBeReceived(i, isGold)) continue;
            auto product = rewardProduct(i, isGold);
            if (!product) { // it was taken out, and comes back with a later start
                std::ranges::copy(before, gifts_);
                return;
            }
            // Goods and marks are gathered apart: the goods make up one product, while the marks
            // go along in the claim.
            std::ranges::move(Claims::givenOnce(product->applicableModifications(), claimId(i, isGold)),
                              std::back_inserter(goods));
            marks.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                claimId(i, isGold), PersistentPrefUserData::dataFieldName, "1"));
            gifts_[isGold].received |= 1u << i;
            // Kept beside received, so that fakeTotalRewardProduct() can tell these gifts from
            // those the player took by hand.
            gifts_[isGold].cameByItself |= 1u << i;
        }
    // Set before progressChanges(), so the stored progress says that the end is paid exactly when
    // the gifts are.
    isEndPaid_ = true;
    std::ranges::copy(progressChanges(levelsProgress()), std::back_inserter(marks));
    ProductModel all;
    all.setModifications(goods);
    if (Claims::pay(all, {.together = marks})) return;
    // A failed payment leaves both rows and the flag as they were, and the end can be tried again.
    std::ranges::copy(before, gifts_);
    isEndPaid_ = false;
}

// Built anew from the cameByItself bits, only to be shown. Once those are cleared it is empty.
std::shared_ptr<ProductModel> BattlePassEvent::fakeTotalRewardProduct() const {
    UDModifications parts;
    for (int i = 0; i <= currentStageIndex_; ++i)
        for (bool isGold : {false, true})
            if (auto product = gifts_[isGold].cameByItself >> i & 1 ? rewardProduct(i, isGold) : nullptr)
                std::ranges::copy(product->applicableModifications(), std::back_inserter(parts));
    auto sum = std::make_shared<ProductModel>(-1, "battlePassFakeProduct");
    sum->setModifications(summedGoods(parts));
    return sum;
}

// The order matters: the ticket opens the second row, and the stops raise the index up to which
// receiveAllRewards() looks. The loop ends because each completed stop raises that index.
void BattlePassEvent::payUnseen() {
    takeTicket();
    while (completeStage()) {
    }
    receiveAllRewards();
    planReminder();
}

// Whoever comes back much later has forgotten what it was for.
void BattlePassEvent::payWhatIsDue(Action<> done) {
    payUnseen();
    // Two weeks if the run doesn't say otherwise.
    auto days =
        std::chrono::days(progress_.containsKey(daysAfterEndKey) ? progress_[daysAfterEndKey].asInt() : 14);
    if (isEndPaid_ && DateTimeProvider::now() - progress_[endKey].asDateTime() < days &&
        !fakeTotalRewardProduct()->modifications().empty())
        openEventPopup(winEventPopupName, {this, [this, done] {
                                               for (auto& row : gifts_) row.cameByItself = 0;
                                               saveEventProgress(); // the summary may come with another visit
                                               done();
                                           }});
    else
        done();
}

// One that is over still gives the second gifts of its stops. After a restart it has yet to hear that it is.
bool BattlePassEvent::hasUseForTicket() const {
    bool isOver = isFinished() || secondsToEnd() <= 0;
    // After the end a ticket is worth something only from stop 1 on, because the harbour has no
    // second gift. A stop that is reached but not yet completed counts too.
    return !isOver || currentStageIndex_ > 0 || needToCompleteStage();
}

// What a store has delivered, whoever asked for it and however long ago, becomes the ticket of the present voyage, or waits
// for the next one.
void BattlePassEvent::takeTicket() {
    auto ticket = PlayerWallet::of(ticketResource);
    auto prefs = D::i<IPersistentPrefs>();
    // Repeated calls end here once the ticket is taken. The preferences must be ready, since the
    // mark below is looked up and stored there.
    if (!isActive() || isGoldStatus_ || isEndPaid_ || !ticket || !prefs || !prefs->isReady()) return;
    const std::string mark = claimId(0, true);
    // The ticket of this run was paid already, so only the flag is caught up and no second one is
    // spent.
    if (Claims::isPaid(mark)) { // another device has stored its progress without it
        isGoldStatus_ = true;
        return saveEventProgress();
    }
    if (ticket->value() < 1 || !hasUseForTicket()) return;
    // Has to be set before progressChanges(), or the payment would store a progress without the
    // ticket.
    isGoldStatus_ = true;
    UDModifications goods = progressChanges(levelsProgress());
    goods.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
        mark, PersistentPrefUserData::dataFieldName, "1"));
    std::ranges::copy(lifeCapacity(true), std::back_inserter(goods));
    // Fills the lives up: with 3 of 8, 5 are added; with 8 or more, none.
    if (auto lives = PlayerWallet::of("life"); lives && lives->balance() < lifesGoldenStatusValue)
        std::ranges::copy(lives->createModificationByValue(lifesGoldenStatusValue - lives->balance()),
                          std::back_inserter(goods));
    // The ticket is the price and everything gathered above the goods. On failure only the flag
    // has to go back, for nothing else was changed here.
    if (!Player::data()->pay(ticket->createModificationByValue(-1), goods, {.mayWait = false})) {
        isGoldStatus_ = false;
        return;
    }
    tellServerOfTicket(true);
    planReminder();
    somethingChangedEvent.raise();
    goldenTicketBought.raise();
}

// Lives above the old capacity stay until they are used.
UDModifications BattlePassEvent::lifeCapacity(bool isRaised) const {
    auto lives = PlayerWallet::of("life");
    int now = lives ? lives->incrementalMaxValue() : 0;
    int wanted = isRaised ? lifesGoldenStatusValue : getIntUserDataValue(oldCapacityKey, 5);
    // Raising does nothing if the capacity is already high enough. That also protects the
    // remembered old capacity, which a second call would otherwise overwrite with the raised one.
    if (!lives || (isRaised ? now >= wanted : now == wanted)) return {};
    auto change = [](const char* field, int value) {
        return UDModification::createUDModification<ResourceModel>("life", field, {.value = value});
    };
    // Raising to 8 gives a maximum of 9. Lowering to 5 gives 6 with 3 lives and 7 with 7, so no
    // life is cut off.
    int most = std::max(wanted + 1, isRaised ? 0 : lives->value()); // with room for one that is given
    UDModifications changes{change(ResourceUserData::maxValueFieldName, most),
                            change(ResourceUserData::incrementalMaxValueFieldName, wanted)};
    // Remembered in the same change, for the call that lowers it again; without it that call
    // assumes 5.
    if (isRaised) changes.push_back(intUserDataChange(oldCapacityKey, now));
    return changes;
}

bool BattlePassEvent::deactivate() {
    // The event stays until its gifts are paid; otherwise they would be left behind with the run.
    if (isFinished() && !isEndPaid_) return false; // it can't be paid now
    if (isGoldStatus_) PlayerWallet::apply(lifeCapacity(false));
    isGoldStatus_ = false;
    tellServerOfTicket(false);
    if (!RuxaBaseSinglePlayerEvent::deactivate()) return false;
    planReminder();
    return true;
}

void BattlePassEvent::showProgressExternal() {
    openEventPopup(isEventAccepted() ? mainPopupName : startEventPopupName);
}

std::string BattlePassEvent::getPreLosePopupName() const {
    // Warns only if losing makes the next win worth less. With 3 and 2 in the table that is so
    // during the first try (2 after 3) and the second (1 after 2), but not from the third on.
    return isNotReadyForIngame() || scoreReward() >= prevReward() ? "" : preLosePopupName;
}

// Walks from the harbour: 7 miles with targets 4, 5 and 6 end at stop 1 with 3 miles. These count
// as shown already, so the chart has nothing left to sail.
void BattlePassEvent::debugSetProgress(int progress) {
    currentStageIndex_ = 0;
    while (!isAllStagesCompleted() && progress >= maxProgress()) {
        progress -= maxProgress();
        ++currentStageIndex_;
    }
    progress_.add(lastShowedKey, progress);
    saveMiles(isAllStagesCompleted() ? 0 : progress);
    somethingChangedEvent.raise();
}

}
