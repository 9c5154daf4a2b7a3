#include "lobby/scenarios/Visit.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/StoredMoment.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileSessionInfoController.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/ports/ILobbyStory.h"

namespace game {

DESCRIBE(Visit) { d.implements<IStartService>().creates<IStartService>(); }

Service<Visit> Visit::instance() {
    if (auto visit = D::i<Visit>()) return visit;
    auto visit = std::make_shared<Visit>();
    visit->make();
    return visit;
}

void Visit::make() {
    ComponentProvider::registerComponent<Visit>(shared_from_this());
    if (auto scenes = SceneLoaderManager::instance()) {
        scenes->sceneLoadStart.add({this, &Visit::onSceneLoadStart});
        scenes->sceneLoaded.add({this, &Visit::onSceneLoaded});
    }
    if (auto sessions = D::i<UserProfileSessionInfoController>())
        sessions->returned.add({this, &Visit::comeBack});
    StepletRunner::immortalInstance()->runSteplet(followTouches(weak_from_this()));
}

Steplet Visit::followTouches(std::weak_ptr<Visit> visit) {
    for (; !visit.expired(); co_yield nullptr)
        if (!Input::touches().empty()) visit.lock()->lastTouch_ = Time::real();
}

auto Visit::beginning() const -> Beginning {
    auto levels = LobbyToInGamePasser::instance();
    if (levels && levels->lastInGameResultEventArgs())
        return levels->wasLost() ? Beginning::Lost : Beginning::Won;
    return hasReturned_ ? Beginning::Return : Beginning::Start;
}

void Visit::comeBack() {
    isNew_ = hasReturned_ = true;
    returned.raise();
}

// A window on a desktop may stay open over night. Whoever finds it in the morning comes back like anybody else.
void Visit::onNewDay() {
    if (Time::real() - lastTouch_ >= UserProfileSessionInfoController::newSessionGap) comeBack();
}

void Visit::reset() {
    hadWindow_ = windows_ + earned_ > 0;
    windows_ = earned_ = 0;
    allowed_ = {};
    isQuiet_ = hasOldCome_ = false;
    hasDaysEndCome_ = {};
}

// It may lead through several lobbies.
void Visit::onSceneLoadStart() {
    isNew_ |= SceneLoaderManager::activeSceneType() != SceneType::Lobby;
    if (isNew_) reset();
}

void Visit::onSceneLoaded() {
    auto island = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
    if (island && SceneLoaderManager::activeScene() == island && std::exchange(isNew_, false)) began.raise();
}

void Visit::begin() {
    reset();
    began.raise();
}

static int mostWindows() {
    int level = Player::level();
    if (!level) return 2; // there is no player
    return level < Visit::firstLevelWithWindows ? 0 : level < Visit::firstLevelWithTwo ? 1 : 2;
}

bool Visit::hasWindows() const { return allowed_.value_or(0) > 0 || mostWindows() > 0; }

// Asked as late as the first window: the story has to be there.
bool Visit::hasDaysEndCome() {
    if (!hasDaysEndCome_) {
        bool wasEnding = std::exchange(isDayEnding_, ILobbyStory::instance()->isDayEnding());
        hasDaysEndCome_ = isDayEnding_ && !wasEnding && beginning() == Beginning::Won;
    }
    return *hasDaysEndCome_;
}

// What was earned doesn't hold back a gift that is gone the next morning.
bool Visit::isStill(LobbyTurn turn) {
    bool isEnough = earned_ >= 2 && turn != LobbyTurn::Parcel;
    return !allowed_ && (isQuiet_ || hasDaysEndCome() || windows_ >= mostWindows() || isEnough);
}

static bool isAnythingOld() {
    using std::chrono::floor, std::chrono::days;
    auto now = DateTimeProvider::now();
    auto since = StoredMoment::date(Visit::waitingPref, now);
    return since && floor<days>(*since) < floor<days>(now);
}

std::optional<float> Visit::restBefore(LobbyTurn turn) {
    constexpr float pauseBeforeOld = 2;
    bool isGoneTomorrow = turn == LobbyTurn::Parcel && !isQuiet_ && !hasDaysEndCome();
    bool isOld = isGoneTomorrow || (isForPlayer(turn) && !hasOldCome_ && isAnythingOld());
    int most =
        beginning() == Beginning::Won ? isOld || !hadWindow_ : mostWindows() + 1; // the last one is old
    bool isStill = this->isStill(turn);
    if (windows_ >= allowed_.value_or(most) || !hasRoom()) return {};
    if (!isStill && !needsComfort()) return 0;
    if (isOld) return pauseBeforeOld;
    if (isStill || turn != LobbyTurn::Offer) return {};
    return pauseAfterLoss;
}

void Visit::countWindow(LobbyTurn turn) {
    if (isEarned(turn)) return void(++earned_);
    hasOldCome_ |= isForPlayer(turn) && (isStill(turn) || needsComfort());
    ++windows_;
}

// The day, and what was told on it.
static std::vector<std::string> toldToday() {
    std::string today = toText(DateTimeProvider::now(), "yyyy-MM-dd");
    auto prefs = D::i<IPersistentPrefs>();
    auto told = Text::split(prefs && prefs->isReady() ? prefs->getString(Visit::toldPref, "") : "", "|");
    return told[0] == today ? told : std::vector{today};
}

bool Visit::isNews(const std::string& what) { return !std::ranges::count(toldToday(), what); }

void Visit::noteTold(const std::string& what) {
    auto prefs = D::i<IPersistentPrefs>();
    if (!prefs || !prefs->isReady() || !isNews(what)) return;
    auto told = toldToday();
    told.push_back(what);
    prefs->setString(toldPref, Text::join(told, "|"));
}

void Visit::noteWaiting(bool isAnyWaiting) {
    auto prefs = D::i<IPersistentPrefs>();
    if (!prefs || !prefs->isReady() || isAnyWaiting != prefs->getString(waitingPref, "").empty()) return;
    prefs->setString(waitingPref, isAnyWaiting ? toText(DateTimeProvider::now()) : "");
}

}
