#include "live/events/framework/BaseSinglePlayerEvent.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/login/OperationAllowanceContainer.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/json/JSON.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/IQuestLog.h"
#include "engine/base/Log.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// What is stored, behind the event's name.
static constexpr const char *levelsProgressKey = EventRun::levelsProgressKey,
                            *durationKey = EventRun::durationKey, *lastRunEndKey = EventRun::lastRunEndKey,
                            *lastProgressKey = "LastProgress", *endedKey = "Ended",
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
    return GameParametersCollection(JSON::objectOf(D::i<IPersistentPrefs>()->getString(progressPref(), "")));
}

void BaseSinglePlayerEvent::init() {
    run_.shorten();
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

bool BaseSinglePlayerEvent::isReadyToActivate() const { return !active_ && whyIsNotReadyLog().empty(); }

// Whoever runs the game may have moved the start or the end of this window since.
bool BaseSinglePlayerEvent::hasRunIn(const EventWindow& window) const {
    return std::ranges::any_of(run_.runs().all(), [&](auto& entry) {
        auto& run = entry.second;
        if (run.isOfCalendar) return run.from < window.end && run.until > window.start;
        return run.until >= window.end && run.until - window.end < window.end - window.start;
    });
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
        run_.begin(begin);
        if (!startNewEvent()) {
            run_.forget();
            return run_.setValue(key(levelsProgressKey), "-1");
        }
        if (int seconds = ownDuration()) end = now + std::chrono::seconds(seconds);
        setIntUserDataValue(durationKey, int(std::chrono::ceil<std::chrono::seconds>(end - now).count()));
        // As the calendar has it: a clock that is set back by seconds ends the run before its window, and no other may begin.
        run_.setValue(key(lastRunEndKey), toText(end));
        endDateTime_ = end;
        run_.takeValues(runPrefs(), amounts(0));
        saveEventProgress();
    } else if (run().devices.empty()) { // it was stored by an older game
        run_.takeValues(runPrefs(), amounts(levelsProgress()));
    } else {
        setGained(levelsProgressKey, storedLevels(run())); // another device may have added some
    }
    active_ = run();
    followClock();
    assetBundleLoader_->load({this, [this] { prepare(); }}, true);
}

int BaseSinglePlayerEvent::storedLevels(const SharedRun& run) const {
    auto levels = run.prefs.find(key(levelsProgressKey));
    return levels == run.prefs.end() ? 0 : std::max(0, Text::parse<int>(levels->second).value_or(0));
}

int BaseSinglePlayerEvent::sharedAmount(const std::string& name, int stored) const {
    return run().devices.empty() ? stored : std::max(0, run().sum(name));
}

void BaseSinglePlayerEvent::followOtherDevices() {
    if (!active_) return; // the manager begins it
    if (run().isOver() || run().from != active_->from) return giveWay();
    endDateTime_ = run().until;
    if (loadEventProgress()) setGained(levelsProgressKey, storedLevels(run()));
    followClock();
    levelsProgressChanged_.raise(levelsProgress());
    somethingChangedEvent.raise();
}

// Without a trace in what the other device has stored.
void BaseSinglePlayerEvent::giveWay() {
    Lock together = D::i<DelayedChanges>() ? D::i<DelayedChanges>()->lock() : Lock();
    auto prefs = D::i<PersistentPrefsManager>();
    auto stored = prefs->withPrefix(name());
    isFinished_ = false;
    deactivate();
    prefs->set(stored);
}

bool BaseSinglePlayerEvent::moveEnd(DateTime end) {
    if (isFinished_ || (!active_ && !loadEventProgress()) || ownDuration()) return false;
    if (!active_ && !run().devices.empty()) setGained(levelsProgressKey, storedLevels(run()));
    auto left = std::chrono::ceil<std::chrono::seconds>(end - DateTimeProvider::now()).count();
    endDateTime_ = end;
    run_.setValue(key(durationKey), Text::toText(std::max<int64_t>(left, 1)));
    run_.setValue(key(lastRunEndKey), toText(end));
    saveEventProgress();
    if (active_) followClock();
    return true;
}

int64_t BaseSinglePlayerEvent::secondsToEnd() const {
    return std::chrono::ceil<std::chrono::seconds>(endDateTime_ - DateTimeProvider::now()).count();
}

void BaseSinglePlayerEvent::followClock() {
    auto now = DateTimeProvider::now();
    if (active_ && run().isOver()) // a talk was broken off in which it began
        D::i<IPersistentPrefs>()->setString(progressPref(), progressText(0));
    if (int length = getIntUserDataValue(durationKey, 0))
        if (StoredMoment::correct(endDateTime_, now + std::chrono::seconds(length)) && active_)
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
    if (!active_) return; // it has ended meanwhile
    isReallyActivated_ = true;
    onActivate.raise(this);
    if (secondsToEnd() > 0) return timer_->beginCount(double(secondsToEnd()));
    onTimeout(); // while the game was closed
    startSteplet(endUnseen());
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
    if (!active_ || !isOnIsland()) return;
    auto isOver = [this] { return isFinished_; };
    if (!isFinished_) {
        auto isStartDue = [this] { return !isFinished_ && !getIntUserDataValue(startPopupKey, 0); };
        // As a whole, like golden hours. Where the calendar has no window for it, nothing says when the run began.
        bool isShort = run().isOfCalendar && run().until - run().from < std::chrono::days(1);
        if (hasStart() && isStartDue())
            addSafeIdleScenario(
                isShort ? LobbyTurn::EndsSoon : LobbyTurn::Begins,
                [this](Action<> done) { showStart(std::move(done)); }, isStartDue);
        addSafeIdleScenario(LobbyTurn::Earned, [this](Action<> done) { showProgress(std::move(done)); });
    } else if (Ref<Scriptlet> queue = S::di<LobbyIdleScenario>(); queue && queue != endsIn_) {
        endsIn_ = queue; // who leaves meanwhile finds it again in the next lobby
        addSafeIdleScenario(
            LobbyTurn::Earned, [this](Action<> done) { startSteplet(endRun(std::move(done))); }, isOver,
            true);
    }
}

// Another device may have gone further, which the game server tells in a moment.
static Steplet waitForOtherDevices() {
    while (Player::data()->isAnswerExpected()) co_yield nullptr;
}

// Who didn't take part has nothing to wait for, and the next event has its place at once. Nor has who plays in the next run
// already, on this device or another one.
Steplet BaseSinglePlayerEvent::endUnseen() {
    co_yield nullptr;
    co_yield waitForOtherDevices();
    if (!isFinished_ || !isOnIsland()) co_return;
    bool isAnotherPlayed = run_.runs().isAnotherPlayed();
    if (isAnotherPlayed) payUnseen();
    if (!isAnythingDue() && (isAnotherPlayed || !hasSummary())) readyToDeactivate.raise(this);
}

void BaseSinglePlayerEvent::markStartShown() { setIntUserDataValue(startPopupKey, 1); }

// What was reached, a last word, the summary, and then the end. The summary is a window that nobody asked for: it may have to
// wait for another visit. But the next event needs the place, so after two days, or where none may come, there is none.
Steplet BaseSinglePlayerEvent::endRun(Action<> done) {
    co_yield waitForOtherDevices();
    if (!isFinished_) { // another run has taken its place
        done();
        co_return;
    }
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
                          summaryTurn(), [this](Action<> seen) { sumUp(std::move(seen), true); },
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
    int levels = levelsProgress();
    setIntUserDataValue(lastProgressKey, levels);
    D::i<IPersistentPrefs>()->setString(progressPref(), progressText(levels, {}, true));
    D::i<IPersistentPrefs>()->setInt(key(levelsProgressKey), -1);
    active_.reset();
    isReallyActivated_ = isFinished_ = false;
    levelsProgressChanged_.raise(levels);
    endsIn_ = {};
    onDeactivate.raise(this);
    return true;
}

int BaseSinglePlayerEvent::levelsProgress() const {
    return run().isOver() ? -1 : getIntUserDataValue(levelsProgressKey, -1);
}

void BaseSinglePlayerEvent::setLevelsProgress(int value) {
    int before = levelsProgress();
    if (value == before) return;
    if (active_)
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
        progress_ = JSONNode::parse(D::i<IPersistentPrefs>()->getString(progressPref(), "{}"));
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
std::string BaseSinglePlayerEvent::progressText(int levelsProgress, const std::map<std::string, int>& values,
                                                bool isOver) const {
    SharedRuns runs = run_.runs();
    if (active_ && !runs.all().contains(active_->from)) // it began in a talk that was broken off
        runs.add(*active_);
    SharedRun& run = runs.present();
    run.until = endDateTime_;
    run.far = std::max(run.far, 1000 * doneInRun() + levelsProgress);
    run.count(DeviceIDHelper::getAnonymous(), amounts(levelsProgress), !values.empty());
    run.prefs[key(levelsProgressKey)] = Text::toText(levelsProgress);
    for (auto& [suffix, value] : values) run.prefs[key(suffix)] = Text::toText(value);
    run.progress = writeProgress().toString();
    if (isOver) run.end();
    return runs.toText();
}

void BaseSinglePlayerEvent::saveEventProgress() {
    D::i<IPersistentPrefs>()->setString(progressPref(), progressText(levelsProgress()));
}

UDModifications BaseSinglePlayerEvent::progressChanges(int levelsProgress,
                                                       const std::map<std::string, int>& values) const {
    UDModifications changes{
        intUserDataChange(levelsProgressKey, levelsProgress),
        UDModification::createStringUDModification<PersistentPrefModel>(
            progressPref(), PersistentPrefUserData::dataFieldName, progressText(levelsProgress, values))};
    for (auto& [suffix, value] : values) changes.push_back(intUserDataChange(suffix, value));
    return changes;
}

std::string BaseSinglePlayerEvent::rewardMark(int step) const {
    return Text::format("{0}.{1}.{2}", name(), toText(run().from, "yyyy-MM-dd HH"), step);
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

void BaseSinglePlayerEvent::setRunValue(const std::string& pref, const std::string& value) {
    if (runValue(pref) == value) return;
    run_.setValue(pref, value);
    if (active_ && run_.owns(pref)) saveEventProgress();
}

int BaseSinglePlayerEvent::getIntUserDataValue(const std::string& suffix, int fallback) const {
    return Text::parse<int>(runValue(key(suffix))).value_or(fallback);
}
void BaseSinglePlayerEvent::setIntUserDataValue(const std::string& suffix, int value) {
    setRunValue(key(suffix), Text::toText(value));
}
int BaseSinglePlayerEvent::getGroupIntUserDataValue(const std::string& suffix, int fallback) const {
    return Text::parse<int>(runValue(eventGroup->groupPrefPrefix + suffix)).value_or(fallback);
}
void BaseSinglePlayerEvent::setGroupIntUserDataValue(const std::string& suffix, int value) {
    setRunValue(eventGroup->groupPrefPrefix + suffix, Text::toText(value));
}
std::shared_ptr<UDModification> BaseSinglePlayerEvent::intUserDataChange(const std::string& suffix,
                                                                         int value) const {
    return UDModification::createStringUDModification<PersistentPrefModel>(
        key(suffix), PersistentPrefUserData::dataFieldName, Text::toText(value));
}

}
