#include "live/events/piggybank/PiggyBankController.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/AbstractGEManager.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/profile/UserProfileController.h"
#include "live/Events.h"
#include "lobby/scenarios/Visit.h"

namespace game {

// What is stored, behind the event's name.
static constexpr const char *goldKey = "CurrentProgress", *numberKey = "Number", *openedKey = "OpenedNumber",
                            *soldKey = "SoldGold", *isFirstKey = "isFirstBying",
                            *purchaseKey = "LastPurchaseDateTime";
// And in its progress.
static constexpr const char *windowsKey = "ShowPopupsProgress", *seenGoldKey = "deltaForProgressBarAnimation",
                            *seenKey = "continueProgressPopupWasShown";

DESCRIBE(PiggyBankController) { d.base<RuxaBaseSinglePlayerEvent>(); }

void PiggyBankController::init() {
    RuxaBaseSinglePlayerEvent::init();
    ComponentProvider::registerComponent<IPiggyBank>(this);
}

// Once it was kept for the whole game.
int PiggyBankController::gold() const {
    return getIntUserDataValue(goldKey, D::i<IPersistentPrefs>()->getInt("PiggyBank_Progress", 0));
}
void PiggyBankController::setGold(int value) {
    setIntUserDataValue(goldKey, value);
    somethingChangedEvent.raise();
}

bool PiggyBankController::isOpened() const {
    return getIntUserDataValue(openedKey, 0) == getIntUserDataValue(numberKey, -1);
}
// A purchase that began before that was written down has sold all.
int PiggyBankController::sold() const { return isOpened() ? getIntUserDataValue(soldKey, gold()) : 0; }
int PiggyBankController::currentProgress() const { return std::max(0, gold() - sold()); }

// Without a first purchase the others' settings count. Who pays much for other things keeps the pig.
bool PiggyBankController::isActivePurchaser() const {
    auto& profile = UserProfileController::profile();
    return profile.isPurchaser() &&
           profile.avgPurchaseWeight() > getParameters().getFloat("isPurchaserCoefficient", 2.05f);
}

bool PiggyBankController::hasRestedSincePurchase() const {
    auto now = DateTimeProvider::now();
    auto bought = StoredMoment::date(name() + purchaseKey, now);
    return !bought ||
           now >= *bought + std::chrono::seconds(getParameters().getInt("pauseAfterBuying", 259200));
}

bool PiggyBankController::isReadyToActivate() const {
    if (!RuxaBaseSinglePlayerEvent::isReadyToActivate()) return false;
    if (levelsProgress() >= 0) return true; // it goes on, or has to end
    return hasRestedSincePurchase() && !isActivePurchaser() &&
           D::i<AbstractGEManager>()->getLevelManager()->getAmountAvailableLevels() >=
               getParameters().getInt("levelsRequiredTillChests", 35);
}

bool PiggyBankController::startNewEvent() {
    if (!RuxaBaseSinglePlayerEvent::startNewEvent()) return false;
    int rest = currentProgress();
    setIntUserDataValue(numberKey, std::max(0, getIntUserDataValue(numberKey, 0)) + 1);
    setGold(rest);

    auto parameters = getParameters();
    bool hasBought = !getIntUserDataValue(isFirstKey, 1) && UserProfileController::profile().isPurchaser();
    std::string suffix = hasBought ? "IsPurchaser" : "";
    progress_.add("maxProgress", parameters.getInt("maxProgress" + suffix, 5000));
    progress_.add("minProgress", parameters.getInt("minProgress" + suffix, 3000));
    progress_.add("multiplier", parameters.getInt("multiplier" + suffix, 4));
    progress_.add("product", parameters.getString(hasBought ? "prouctIsPurchaser" : "product", "piggy_bank"));
    progress_.add(windowsKey, -1);
    progress_.add(seenGoldKey, rest);
    readSettings();
    return true;
}

bool PiggyBankController::loadEventProgress() {
    if (!RuxaBaseSinglePlayerEvent::loadEventProgress()) return false;
    readSettings();
    setGained(goldKey, std::min(sharedAmount(goldKey, gold()), sold() + maxProgress_));
    return maxProgress_ > 0;
}

std::vector<std::string> PiggyBankController::runPrefs() const {
    auto prefs = RuxaBaseSinglePlayerEvent::runPrefs();
    for (auto* suffix : {goldKey, numberKey}) prefs.push_back(key(suffix));
    return prefs;
}

SharedRun::Amounts PiggyBankController::amounts(int levelsProgress) const {
    return {{levelsKey, levelsProgress}, {goldKey, gold()}};
}

void PiggyBankController::readSettings() {
    minProgress_ = progress_["minProgress"].asInt();
    maxProgress_ = progress_["maxProgress"].asInt();
    multiplier_ = progress_["multiplier"].asInt();
    product_ = progress_["product"].value();
}

bool PiggyBankController::isTargetLevel(const LvlModel& level) const {
    return isActive() && !isFinished() && !isFull() && RuxaBaseSinglePlayerEvent::isTargetLevel(level);
}

void PiggyBankController::addProgress(int value) {
    int before = currentProgress(), all = before + value;
    notify(PiggyBankLevelComplete{before, value, std::max(0, all - maxProgress_), levelsProgress()});
    hasWonLevel_ = true;
    setLevelsProgress(levelsProgress() + 1);
    setGold(sold() + std::min(all, maxProgress_));
}

int PiggyBankController::stage() const { return isFull() ? 2 : canBeOpened() ? 1 : 0; }
std::string PiggyBankController::news() const { return name() + " " + Text::toText(stage()); }

// The window comes by itself after the first won level, when the pig can be opened, and when it is full.
bool PiggyBankController::isWindowDue() const {
    return hasWonLevel_ && !isFinished() && progress_[windowsKey].asInt() < stage() && Visit::isNews(news());
}

void PiggyBankController::showProgress(Action<> done) {
    auto open = [this](Action<> closed) {
        hasWonLevel_ = false;
        Visit::noteTold(news());
        openEventPopup(mainPopupName, std::move(closed));
    };
    addSafeIdleScenario(LobbyTurn::Offer, open, [this] { return isWindowDue(); });
    done();
}

void PiggyBankController::onProgressSeen() {
    progress_.add(windowsKey, std::max(stage(), progress_[windowsKey].asInt()));
    progress_.add(seenGoldKey, currentProgress());
    progress_.add(seenKey, toText(DateTimeProvider::now()));
    saveEventProgress();
    somethingChangedEvent.raise();
}

bool PiggyBankController::tooltipStatus() const {
    if (!isActive() || isFinished() || !canBeOpened()) return false;
    auto today = std::chrono::floor<std::chrono::days>(DateTimeProvider::now());
    return isFull() || std::chrono::floor<std::chrono::days>(progress_[seenKey].asDateTime()) != today;
}

UDModifications PiggyBankController::opening() const {
    return {
        intUserDataChange(openedKey, getIntUserDataValue(numberKey, 0)),
        intUserDataChange(soldKey, currentProgress()), intUserDataChange(isFirstKey, 0),
        UDModification::createStringUDModification<PersistentPrefModel>(
            name() + purchaseKey, PersistentPrefUserData::dataFieldName, toText(DateTimeProvider::now()))};
}

// Also one that the store has delivered while nobody waited for it.
void PiggyBankController::onSceneChanged() {
    if (isActive() && isOpened() && !isFinished()) return onPurchaseComplete();
    RuxaBaseSinglePlayerEvent::onSceneChanged();
}

void PiggyBankController::onPurchaseComplete() {
    if (isFinished()) return;
    notify(PiggyBankBuying{maxProgress_, minProgress_, sold()});
    setFinished(true);
    RuxaBaseSinglePlayerEvent::onSceneChanged();
}

bool PiggyBankController::deactivate() {
    setGold(isOpened() ? currentProgress() : 0);
    setIntUserDataValue(soldKey, 0);
    return RuxaBaseSinglePlayerEvent::deactivate();
}

}
