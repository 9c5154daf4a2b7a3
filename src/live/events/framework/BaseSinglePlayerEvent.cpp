#include "live/events/framework/BaseSinglePlayerEvent.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefModel.h"
#include "dialogue/IQuestLog.h"
#include "engine/base/Log.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// What is stored, behind the event's name.
static constexpr const char *progressKey = "Progress", *levelsProgressKey = "LevelsProgress",
                            *lastProgressKey = "LastProgress", *durationKey = "Duration",
                            *lastRunEndKey = "LastRunEnd", *endedKey = "Ended",
                            *summaryWaitsKey = "SummaryWaits"; // since that day, counted from 1970

DESCRIBE(PushNotification) {
    d.field("name", &PushNotification::name).tag("names", "notifications");
    d.field("delay", &PushNotification::delay);
}
DESCRIBE(BaseSinglePlayerEvent) {
    d.base<Scriptlet>();
    d.field("levelShowFrom", &BaseSinglePlayerEvent::levelShowFrom);
    d.field("questShowFrom", &BaseSinglePlayerEvent::questShowFrom);
    d.field("levelsTillEnd", &BaseSinglePlayerEvent::levelsTillEnd);
    d.field("PushNotifications", &BaseSinglePlayerEvent::pushNotifications);
    d.field("startEventPopupName", &BaseSinglePlayerEvent::startEventPopupName).tag("names", "popups");
    d.field("mainPopupName", &BaseSinglePlayerEvent::mainPopupName).tag("names", "popups");
    d.field("winEventPopupName", &BaseSinglePlayerEvent::winEventPopupName).tag("names", "popups");
    d.field("loseEventPopupName", &BaseSinglePlayerEvent::loseEventPopupName).tag("names", "popups");
    d.field("requiredBundleNames", &BaseSinglePlayerEvent::requiredBundleNames).tag("names", "bundles");
    d.field("lobbyIcon", &BaseSinglePlayerEvent::lobbyIcon);
    d.field("levelHook", &BaseSinglePlayerEvent::levelHook);
    d.field("levelSign", &BaseSinglePlayerEvent::levelSign);
    d.field("decoration", &BaseSinglePlayerEvent::decoration);
    d.field("group", &BaseSinglePlayerEvent::group);
    d.field("placeInGroup", &BaseSinglePlayerEvent::placeInGroup);
}

std::string BaseSinglePlayerEvent::name() const { return node()->name; }

GameParametersCollection BaseSinglePlayerEvent::getParameters() const {
    auto parameters = D::i<GameParameters>();
    return parameters ? parameters->data()[name()] : GameParametersCollection();
}

void BaseSinglePlayerEvent::init() {
    timer_ = NotScriptletTimer::create();
    timer_->timeOutEvent().add({this, &BaseSinglePlayerEvent::onTimer});
    for (auto& bundle : requiredBundleNames)
        bundle = CommonAssetBundleManager::instance()->getBestVariantName(bundle);
    assetBundleLoader_ = std::make_unique<AssetBundleLoader>(requiredBundleNames, true);
    auto parameters = getParameters();
    levelShowFrom = parameters.getInt("levelShowFrom", levelShowFrom);
    questShowFrom = parameters.getString("questShowFrom", questShowFrom);
    levelsTillEnd = parameters.getInt("levelsTillEnd", levelsTillEnd);
    levelsThreshold = parameters.getInt("levelsThreshold", levelsThreshold);
}

std::vector<std::string> BaseSinglePlayerEvent::whyIsNotReadyLog() const {
    std::vector<std::string> reasons;
    auto levels = D::i<AbstractGEManager>()->getLevelManager();
    if (levels->getUserLevel() <= levelShowFrom)
        reasons.push_back("Your level is too low. " + Text::toText(levels->getUserLevel()) +
                          " <= " + Text::toText(levelShowFrom));
    if (int ahead = levelsAhead(); ahead < levelsTillEnd && levelsProgress() < 0)
        reasons.push_back("Your level is too much. Current level is " + Text::toText(levels->getUserLevel()) +
                          ", available " + Text::toText(ahead) + " levels.");
    int lastProgress = getIntUserDataValue(lastProgressKey, -1);
    if (lastProgress >= levelsThreshold && levelsProgress() < 0)
        reasons.push_back("Last event progress threshold condition failed " + Text::toText(lastProgress) +
                          " >= " + Text::toText(levelsThreshold));
    auto quests = D::i<IQuestLog>();
    if (!questShowFrom.empty() &&
        (!quests || quests->getQuestState(questShowFrom) < QuestState::ReadyToBeAbandoned))
        reasons.push_back("Needed quest: " + questShowFrom);
    for (auto& bundle : requiredBundleNames)
        if (!AssetBundleLocalStorage::isKnownBundle(bundle) ||
            !CommonAssetBundleManager::instance()->existsDownloadedBundle(bundle))
            reasons.push_back("Required bundle " + bundle + " doesn't exist.");
    return reasons;
}

int BaseSinglePlayerEvent::levelsAhead() const {
    return D::i<AbstractGEManager>()->getLevelManager()->getAmountAvailableLevels();
}

bool BaseSinglePlayerEvent::isReadyToActivate() const { return !isActive_ && whyIsNotReadyLog().empty(); }

bool BaseSinglePlayerEvent::hasRunIn(const EventWindow& window) const {
    auto last = parseDateTime(D::i<IPersistentPrefs>()->getString(key(lastRunEndKey), ""));
    return last && *last >= window.end && *last - window.end < window.end - window.start;
}

bool BaseSinglePlayerEvent::hasRested(std::chrono::seconds pause) const {
    auto now = DateTimeProvider::now();
    auto ended = StoredMoment::date(key(endedKey), now);
    return !ended || now >= *ended + pause;
}

void BaseSinglePlayerEvent::activate(DateTime end) {
    auto now = DateTimeProvider::now();
    isFinished_ = false;
    endsIn_ = {};
    endDateTime_ = end;
    if (levelsProgress() < 0 || !loadEventProgress()) {
        if (!startNewEvent()) return setLevelsProgress(-1);
        saveEventProgress();
        if (int seconds = ownDuration()) end = now + std::chrono::seconds(seconds);
        setIntUserDataValue(durationKey, int(std::chrono::ceil<std::chrono::seconds>(end - now).count()));
        // As the calendar has it: a clock that is set back by seconds ends the run before its window, and no other may begin.
        D::i<IPersistentPrefs>()->setString(key(lastRunEndKey), toText(end));
    }
    endDateTime_ = end;
    isActive_ = true;
    followClock();
    assetBundleLoader_->load({this, [this] { prepare(); }}, true);
}

int64_t BaseSinglePlayerEvent::secondsToEnd() const {
    return std::chrono::ceil<std::chrono::seconds>(endDateTime_ - DateTimeProvider::now()).count();
}

void BaseSinglePlayerEvent::followClock() {
    auto now = DateTimeProvider::now();
    if (int length = getIntUserDataValue(durationKey, 0)) // none: a talk was broken off in which it began
        StoredMoment::correct(endDateTime_, now + std::chrono::seconds(length));
    if (timer_->isActive()) timer_->beginCount(double(secondsToEnd()));
}

bool BaseSinglePlayerEvent::startNewEvent() {
    setIntUserDataValue(startPopupKey, 0);
    setIntUserDataValue(summaryWaitsKey, 0);
    progress_ = getParameters().toJson();
    if (!progress_.isObject()) progress_ = JSONClass();
    setLevelsProgress(0);
    return true;
}

void BaseSinglePlayerEvent::onReallyActivated() {
    if (!isActive_) return; // it has ended meanwhile
    isReallyActivated_ = true;
    onActivate.raise(this);
    if (secondsToEnd() <= 0) return onTimeout(); // while the game was closed
    timer_->beginCount(double(secondsToEnd()));
}

void BaseSinglePlayerEvent::setFinished(bool isFinished) {
    if (std::exchange(isFinished_, isFinished) != isFinished) somethingChangedEvent.raise();
}

// In a level it goes on undisturbed; the island comes later.
void BaseSinglePlayerEvent::onTimeout() {
    setFinished(true);
    onSceneChanged();
}

bool BaseSinglePlayerEvent::isOnIsland() {
    auto* scene = SceneLoaderManager::activeScene();
    return scene && scene == ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
}

void BaseSinglePlayerEvent::onSceneChanged() {
    if (!isActive_ || !isOnIsland()) return;
    auto isOver = [this] { return isFinished_; };
    if (!isFinished_) {
        auto isStartDue = [this] { return !isFinished_ && !getIntUserDataValue(startPopupKey, 0); };
        if (hasStart() && isStartDue())
            addSafeIdleScenario(
                LobbyTurn::Begins, [this](Action<> done) { showStart(std::move(done)); }, isStartDue);
        addSafeIdleScenario(LobbyTurn::Earned, [this](Action<> done) { showProgress(std::move(done)); });
    } else if (Ref<Scriptlet> queue = S::di<LobbyIdleScenario>(); queue && queue != endsIn_) {
        endsIn_ = queue; // who leaves meanwhile finds it again in the next lobby
        addSafeIdleScenario(
            LobbyTurn::Earned, [this](Action<> done) { endRun(std::move(done)); }, isOver, true);
    }
}

void BaseSinglePlayerEvent::markStartShown() { setIntUserDataValue(startPopupKey, 1); }

// What was reached, a last word, the summary, and then the end. The summary is a window that nobody asked for: it may have to
// wait for another visit. But the next event needs the place, so after two days, or where none may come, there is none.
void BaseSinglePlayerEvent::endRun(Action<> done) {
    payWhatIsDue({this, [this, done] {
                      auto queue = S::di<LobbyIdleScenario>();
                      constexpr int longest = 2;
                      auto day = std::chrono::floor<std::chrono::days>(DateTimeProvider::now());
                      int today = int(day.time_since_epoch().count());
                      int since = getIntUserDataValue(summaryWaitsKey, 0);
                      bool hasWindow =
                          hasSummary() && !loseEventPopupName.empty() && (!since || today - since < longest);
                      if (!hasWindow || (queue && !queue->opensUnasked())) return sumUp(done, false);
                      if (!since) setIntUserDataValue(summaryWaitsKey, today);
                      addSafeIdleScenario(
                          LobbyTurn::Over, [this](Action<> seen) { sumUp(std::move(seen), true); },
                          [this] { return isFinished_; });
                      done();
                  }});
}

void BaseSinglePlayerEvent::sumUp(Action<> done, bool withWindow) {
    Action<> end{this, [this, done] {
                     readyToDeactivate.raise(this);
                     done();
                 }};
    showEnd({this, [=, this] { openEventPopup(withWindow && hasSummary() ? loseEventPopupName : "", end); }});
}

bool BaseSinglePlayerEvent::deactivate() {
    timer_->endCount();
    for (auto& bundle : requiredBundleNames)
        CommonAssetBundleManager::instance()->removeFromImmortalBundles(bundle);
    D::i<IPersistentPrefs>()->setString(key(endedKey), toText(DateTimeProvider::now()));
    setIntUserDataValue(lastProgressKey, levelsProgress());
    setLevelsProgress(-1);
    isActive_ = isReallyActivated_ = isFinished_ = false;
    endsIn_ = {};
    onDeactivate.raise(this);
    return true;
}

int BaseSinglePlayerEvent::levelsProgress() const { return getIntUserDataValue(levelsProgressKey, -1); }

void BaseSinglePlayerEvent::setLevelsProgress(int value) {
    int before = levelsProgress();
    if (value == before) return;
    setIntUserDataValue(levelsProgressKey, value);
    levelsProgressChanged_.raise(before);
}

float BaseSinglePlayerEvent::progress() const {
    return maxProgress() ? float(std::max(0, levelsProgress())) * 100 / float(maxProgress()) : 0;
}

bool BaseSinglePlayerEvent::loadEventProgress() {
    try {
        progress_ = JSONNode::parse(D::i<IPersistentPrefs>()->getString(key(progressKey), "{}"));
        return progress_.isObject();
    } catch (const std::exception& e) {
        Log::exception(e, name() + " begins anew");
        return false;
    }
}

void BaseSinglePlayerEvent::saveEventProgress() {
    D::i<IPersistentPrefs>()->setString(key(progressKey), writeProgress().toString());
}

UDModifications BaseSinglePlayerEvent::progressChanges(int levelsProgress) const {
    return {intUserDataChange(levelsProgressKey, levelsProgress),
            UDModification::createStringUDModification<PersistentPrefModel>(
                key(progressKey), PersistentPrefUserData::dataFieldName, writeProgress().toString())};
}

std::string BaseSinglePlayerEvent::rewardMark(int step) const {
    return Text::format("{0}.{1}.{2}", name(), toText(endDateTime_, "yyyy-MM-dd HH"), step);
}

// A window counts as shown once it is open.
void BaseSinglePlayerEvent::openEventPopup(const std::string& popupName, Action<> callback) {
    auto popups = D::i<IPopupManager>();
    if (popupName.empty() || !popups) return callback();
    auto opened = [this, popupName](Ref<Popup> popup) {
        if (popupName == startEventPopupName || popupName == mainPopupName)
            setIntUserDataValue(startPopupKey, 1);
        popup->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(this))});
    };
    popups->openPopup(popupName, {.opened = {this, opened},
                                  .closed = {this, [callback](Ref<Popup>) { callback(); }},
                                  .aborted = {this, [callback](std::string) { callback(); }}});
}

bool BaseSinglePlayerEvent::addSafeIdleScenario(LobbyTurn turn, Action<Action<>> scenario,
                                                std::function<bool()> condition, bool isHighPriority) {
    auto queue = S::di<LobbyIdleScenario>();
    if (!queue) return false;
    auto isDue = [self = Ref(this), condition = std::move(condition)] {
        return self && self->isReallyActivated_ && condition();
    };
    queue->addIdle(std::make_shared<AsyncScenarioItem>(turn, isDue, std::move(scenario)), isHighPriority);
    return true;
}

bool BaseSinglePlayerEvent::isTutorialShowed(const std::string& tutorialName) const {
    return getIntUserDataValue(tutorialName, -1) != -1;
}
void BaseSinglePlayerEvent::setTutorialShowedValue(const std::string& tutorialName, bool value) {
    setIntUserDataValue(tutorialName, value ? 1 : -1);
}

int BaseSinglePlayerEvent::getIntUserDataValue(const std::string& suffix, int fallback) const {
    return D::i<IPersistentPrefs>()->getInt(key(suffix), fallback);
}
void BaseSinglePlayerEvent::setIntUserDataValue(const std::string& suffix, int value) {
    D::i<IPersistentPrefs>()->setInt(key(suffix), value);
}
int BaseSinglePlayerEvent::getGroupIntUserDataValue(const std::string& suffix, int fallback) const {
    return D::i<IPersistentPrefs>()->getInt(eventGroup->groupPrefPrefix + suffix, fallback);
}
void BaseSinglePlayerEvent::setGroupIntUserDataValue(const std::string& suffix, int value) {
    D::i<IPersistentPrefs>()->setInt(eventGroup->groupPrefPrefix + suffix, value);
}
std::shared_ptr<UDModification> BaseSinglePlayerEvent::intUserDataChange(const std::string& suffix,
                                                                         int value) const {
    return UDModification::createStringUDModification<PersistentPrefModel>(
        key(suffix), PersistentPrefUserData::dataFieldName, Text::toText(value));
}

}
