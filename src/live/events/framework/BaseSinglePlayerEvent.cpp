#include "live/events/framework/BaseSinglePlayerEvent.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/login/OperationAllowanceContainer.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/json/JSON.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/IQuestLog.h"
#include "engine/base/Log.h"
#include "goods/claims/PlayerWallet.h"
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

GameParametersCollection BaseSinglePlayerEvent::runParameters() const {
    if (levelsProgress() < 0) return getParameters();
    if (run_.from != DateTime() && !run_.isOver) return GameParametersCollection(progress_);
    return GameParametersCollection(JSON::objectOf(D::i<IPersistentPrefs>()->getString(progressPref(), "")));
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

// Whatever has changed since, a run that has begun goes on; only what it can't be played without holds it up.
std::vector<std::string> BaseSinglePlayerEvent::whyIsNotReadyLog() const {
    auto reasons = levelsProgress() < 0 ? whyNoneBegins() : std::vector<std::string>();
    for (auto& bundle : requiredBundleNames)
        if (!AssetBundleLocalStorage::isKnownBundle(bundle) ||
            !CommonAssetBundleManager::instance()->existsDownloadedBundle(bundle))
            reasons.push_back("Required bundle " + bundle + " doesn't exist.");
    return reasons;
}

std::vector<std::string> BaseSinglePlayerEvent::whyNoneBegins() const {
    std::vector<std::string> reasons;
    auto levels = D::i<AbstractGEManager>()->getLevelManager();
    if (levels->getUserLevel() <= levelShowFrom)
        reasons.push_back("Your level is too low. " + Text::toText(levels->getUserLevel()) +
                          " <= " + Text::toText(levelShowFrom));
    if (int ahead = levelsAhead(); ahead < levelsTillEnd)
        reasons.push_back("Your level is too much. Current level is " + Text::toText(levels->getUserLevel()) +
                          ", available " + Text::toText(ahead) + " levels.");
    int lastProgress = getIntUserDataValue(lastProgressKey, -1);
    if (lastProgress >= levelsThreshold)
        reasons.push_back("Last event progress threshold condition failed " + Text::toText(lastProgress) +
                          " >= " + Text::toText(levelsThreshold));
    auto quests = D::i<IQuestLog>();
    if (!questShowFrom.empty() &&
        (!quests || quests->getQuestState(questShowFrom) < QuestState::ReadyToBeAbandoned))
        reasons.push_back("Needed quest: " + questShowFrom);
    return reasons;
}

int BaseSinglePlayerEvent::levelsAhead() const {
    return D::i<AbstractGEManager>()->getLevelManager()->getAmountAvailableLevels();
}

bool BaseSinglePlayerEvent::isReadyToActivate() const { return !isActive_ && whyIsNotReadyLog().empty(); }

// Whoever runs the game may have moved the start or the end of this window since.
bool BaseSinglePlayerEvent::hasRunIn(const EventWindow& window) const {
    auto run = storedRun();
    if (run && run->isOfCalendar) return run->from < window.end && run->until > window.start;
    auto last = run ? std::optional(run->until)
                    : parseDateTime(D::i<IPersistentPrefs>()->getString(key(lastRunEndKey), ""));
    return last && *last >= window.end && *last - window.end < window.end - window.start;
}

bool BaseSinglePlayerEvent::hasRested(std::chrono::seconds pause) const {
    auto now = DateTimeProvider::now();
    auto ended = StoredMoment::date(key(endedKey), now);
    return !ended || now >= *ended + pause;
}

void BaseSinglePlayerEvent::activate(DateTime end, std::optional<DateTime> begin) {
    auto now = DateTimeProvider::now();
    isFinished_ = false;
    endsIn_ = {};
    endDateTime_ = end;
    if (levelsProgress() < 0 || !loadEventProgress()) {
        auto last = storedRun();
        run_ = {.from = begin.value_or(now),
                .before = last ? last->from : DateTime(),
                .isOfCalendar = begin.has_value()};
        if (!startNewEvent()) return setLevelsProgress(-1);
        if (int seconds = ownDuration()) end = now + std::chrono::seconds(seconds);
        setIntUserDataValue(durationKey, int(std::chrono::ceil<std::chrono::seconds>(end - now).count()));
        // As the calendar has it: a clock that is set back by seconds ends the run before its window, and no other may begin.
        D::i<IPersistentPrefs>()->setString(key(lastRunEndKey), toText(end));
        endDateTime_ = end;
        run_.beginWith(amounts(0));
        saveEventProgress();
    } else if (run_.devices.empty()) { // it was stored without
        run_.from = end - std::chrono::seconds(getIntUserDataValue(durationKey, 0));
        run_.beginWith(amounts(levelsProgress()));
    } else {
        setIntUserDataValue(levelsProgressKey, storedLevels(run_)); // another device may have added some
    }
    isActive_ = true;
    followClock();
    assetBundleLoader_->load({this, [this] { prepare(); }}, true);
}

std::optional<SharedRun> BaseSinglePlayerEvent::storedRun() const {
    return SharedRun::of(JSON::objectOf(D::i<IPersistentPrefs>()->getString(key(progressKey), "")));
}

int BaseSinglePlayerEvent::storedLevels(const SharedRun& run) const {
    auto levels = run.prefs.find(key(levelsProgressKey));
    return levels == run.prefs.end() ? 0 : std::max(0, Text::parse<int>(levels->second).value_or(0));
}

int BaseSinglePlayerEvent::sharedAmount(const std::string& name, int stored) const {
    return run_.devices.empty() ? stored : std::max(0, run_.sum(name));
}

void BaseSinglePlayerEvent::followOtherDevices() {
    auto run = storedRun();
    if (!run) return;
    if (isActive_ && (run->isOver || !run->isSame(run_))) giveWay();
    if (run->isOver) return;
    auto prefs = D::i<IPersistentPrefs>();
    for (auto& [name, text] : run->prefs)
        if ((!isActive_ || name != key(levelsProgressKey)) && prefs->getString(name, "") != text)
            prefs->setString(name, text);
    if (!isActive_) return; // the manager begins it
    int before = storedLevels(run_);
    endDateTime_ = run->until;
    if (loadEventProgress()) prefs->setInt(key(levelsProgressKey), storedLevels(run_));
    followClock();
    levelsProgressChanged_.raise(before);
    somethingChangedEvent.raise();
}

bool BaseSinglePlayerEvent::moveEnd(DateTime end) {
    if (isFinished_ || (!isActive_ && !loadEventProgress()) || ownDuration()) return false;
    auto left = std::chrono::ceil<std::chrono::seconds>(end - DateTimeProvider::now()).count();
    endDateTime_ = end;
    D::i<IPersistentPrefs>()->setInt(key(durationKey), int(std::max<int64_t>(left, 1)));
    D::i<IPersistentPrefs>()->setString(key(lastRunEndKey), toText(end));
    saveEventProgress();
    if (isActive_) followClock();
    return true;
}

// Without a trace in what the other device has stored.
void BaseSinglePlayerEvent::giveWay() {
    Lock together = D::i<DelayedChanges>() ? D::i<DelayedChanges>()->lock() : Lock();
    auto prefs = D::i<IPersistentPrefs>();
    std::map<std::string, std::string> stored;
    for (auto* suffix : {progressKey, lastProgressKey, endedKey})
        stored[key(suffix)] = prefs->getString(key(suffix), "");
    isFinished_ = false;
    deactivate();
    for (auto& [name, text] : stored) prefs->setString(name, text);
}

int64_t BaseSinglePlayerEvent::secondsToEnd() const {
    return std::chrono::ceil<std::chrono::seconds>(endDateTime_ - DateTimeProvider::now()).count();
}

void BaseSinglePlayerEvent::followClock() {
    auto now = DateTimeProvider::now();
    if (int length = getIntUserDataValue(durationKey, 0)) // none: a talk was broken off in which it began
        if (StoredMoment::correct(endDateTime_, now + std::chrono::seconds(length)) && isActive_)
            saveEventProgress();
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
    if (secondsToEnd() > 0) return timer_->beginCount(double(secondsToEnd()));
    onTimeout(); // while the game was closed
    if (!isAnythingDue() && !hasSummary()) startSteplet(endUnseen());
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

// Who didn't take part has nothing to wait for, and the next event has its place at once.
Steplet BaseSinglePlayerEvent::endUnseen() {
    co_yield nullptr;
    if (isFinished_ && isOnIsland()) readyToDeactivate.raise(this);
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
                     if (isFinished_) readyToDeactivate.raise(this); // else another run has taken its place
                     done();
                 }};
    if (!getIntUserDataValue(startPopupKey, 0) && !hasSummary()) return end(); // who has never heard of it
    showEnd({this, [=, this] { openEventPopup(withWindow && hasSummary() ? loseEventPopupName : "", end); }});
}

bool BaseSinglePlayerEvent::deactivate() {
    timer_->endCount();
    for (auto& bundle : requiredBundleNames)
        CommonAssetBundleManager::instance()->removeFromImmortalBundles(bundle);
    D::i<IPersistentPrefs>()->setString(key(endedKey), toText(DateTimeProvider::now()));
    setIntUserDataValue(lastProgressKey, levelsProgress());
    run_.isOver = true;
    saveEventProgress();
    isActive_ = isReallyActivated_ = isFinished_ = false;
    setLevelsProgress(-1);
    endsIn_ = {};
    onDeactivate.raise(this);
    return true;
}

int BaseSinglePlayerEvent::levelsProgress() const { return getIntUserDataValue(levelsProgressKey, -1); }

void BaseSinglePlayerEvent::setLevelsProgress(int value) {
    int before = levelsProgress();
    if (value == before) return;
    if (isActive_)
        PlayerWallet::apply(progressChanges(value));
    else
        setIntUserDataValue(levelsProgressKey, value);
    levelsProgressChanged_.raise(before);
}

float BaseSinglePlayerEvent::progress() const {
    return maxProgress() ? float(std::max(0, levelsProgress())) * 100 / float(maxProgress()) : 0;
}

bool BaseSinglePlayerEvent::loadEventProgress() {
    try {
        progress_ = JSONNode::parse(D::i<IPersistentPrefs>()->getString(key(progressKey), "{}"));
        run_ = SharedRun::of(progress_).value_or(SharedRun());
        return progress_.isObject();
    } catch (const std::exception& e) {
        Log::exception(e, name() + " begins anew");
        return false;
    }
}

std::vector<std::string> BaseSinglePlayerEvent::runPrefs() const {
    return {key(levelsProgressKey), key(startPopupKey), key(durationKey), key(lastRunEndKey)};
}

// `values` are about to be stored together with it.
std::string BaseSinglePlayerEvent::progressText(int levelsProgress,
                                                const std::map<std::string, int>& values) {
    auto prefs = D::i<IPersistentPrefs>();
    run_.until = endDateTime_;
    run_.far = 1000 * doneInRun() + levelsProgress;
    run_.count(amounts(levelsProgress), !values.empty() || run_.isOver);
    for (auto& pref : runPrefs()) run_.prefs[pref] = prefs->getString(pref, "");
    run_.prefs[key(levelsProgressKey)] = Text::toText(levelsProgress);
    for (auto& [suffix, value] : values) run_.prefs[key(suffix)] = Text::toText(value);
    JSONNode json = writeProgress();
    run_.addTo(json);
    return json.toString();
}

void BaseSinglePlayerEvent::saveEventProgress() {
    D::i<IPersistentPrefs>()->setString(key(progressKey), progressText(levelsProgress()));
}

UDModifications BaseSinglePlayerEvent::progressChanges(int levelsProgress,
                                                       const std::map<std::string, int>& values) {
    UDModifications changes{
        intUserDataChange(levelsProgressKey, levelsProgress),
        UDModification::createStringUDModification<PersistentPrefModel>(
            key(progressKey), PersistentPrefUserData::dataFieldName, progressText(levelsProgress, values))};
    for (auto& [suffix, value] : values) changes.push_back(intUserDataChange(suffix, value));
    return changes;
}

std::string BaseSinglePlayerEvent::rewardMark(int step) const {
    return Text::format("{0}.{1}.{2}", name(), toText(run_.from, "yyyy-MM-dd HH"), step);
}

// A window counts as shown once it is open. What it shows doesn't change under the player's fingers.
void BaseSinglePlayerEvent::openEventPopup(const std::string& popupName, Action<> callback) {
    auto popups = D::i<IPopupManager>();
    if (popupName.empty() || !popups) return callback();
    auto opened = [this, popupName](Ref<Popup> popup) {
        if (popupName == startEventPopupName || popupName == mainPopupName)
            setIntUserDataValue(startPopupKey, 1);
        popup->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(this))});
    };
    auto sync = std::make_shared<Lock>();
    if (auto allowance = D::i<OperationAllowanceContainer>();
        allowance && (popupName == mainPopupName || popupName == winEventPopupName))
        *sync = allowance->holdServerSync();
    auto end = [callback, sync] {
        sync->release();
        callback();
    };
    popups->openPopup(popupName, {.opened = {this, opened},
                                  .closed = {this, [end](Ref<Popup>) { end(); }},
                                  .aborted = {this, [end](std::string) { end(); }}});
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
    auto prefs = D::i<IPersistentPrefs>();
    if (prefs->getString(key(suffix), "") == Text::toText(value)) return;
    prefs->setInt(key(suffix), value);
    if (isActive_ && std::ranges::count(runPrefs(), key(suffix))) saveEventProgress();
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
