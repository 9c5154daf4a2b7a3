/*
 * Empties the spare lives once the daily hour has passed. The time of the last refresh is stored,
 * and the next one is computed from it whenever the timer starts: on entering the lobby, on return
 * from a pause and after a refresh. A pause stops the count.
 */
#include "quests/questlog/BonusRefresher.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Resources.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(BonusRefresher) { d.implements<IStartService>().creates<IStartService>(); }

void BonusRefresher::make() {
    ComponentProvider::registerComponent<BonusRefresher>(shared_from_this());
    timer = NotScriptletTimer::create();
    timer->timeOutEvent().add({this, &BonusRefresher::onTimeOut});
    if (auto program = D::i<AppStateListener>())
        program->onApplicationPauseEvent.add({this, &BonusRefresher::onPause});
    if (auto scenes = SceneLoaderManager::instance())
        scenes->sceneLoaded.add({this, &BonusRefresher::onSceneLoaded});
}

void BonusRefresher::onSceneLoaded() {
    if (SceneLoaderManager::activeSceneType() == SceneType::Lobby) startTimer();
}

int64_t BonusRefresher::lastRefreshTimeStamp() {
    auto prefs = D::i<PersistentPrefsManager>();
    // The first call stores the present moment, so a new player has nothing due at once.
    if (!prefs->hasKey(lastRefreshKey))
        prefs->set(lastRefreshKey, Text::toText(TimeUtils::getUnixTimeStamp()));
    return StoredMoment::unixTime(lastRefreshKey);
}

DateTime BonusRefresher::nextRefreshDateTime() {
    // The stored stamp is in UTC; adding the device's present offset makes it comparable with the
    // local hour.
    auto offset = DateTimeProvider::now() - DateTimeProvider::utcNow();
    DateTime last = TimeUtils::unixTimeStamp2DateTime(lastRefreshTimeStamp()) + offset;
    DateTime next = std::chrono::floor<std::chrono::days>(last) + std::chrono::hours(refreshHour);
    // A last refresh at 03:00 leads to 08:00 of the same day, one at 23:00 to 08:00 of the next.
    // Exactly 08:00 also moves on a day, so that the same hour isn't due twice.
    return last < next ? next : next + std::chrono::days(1);
}

int BonusRefresher::secondsTillNextRefresh() {
    // Rounded up: with half a second left it counts 1. Rounded down, the timer could end just
    // before the hour and find the same hour ahead of it again.
    return int(
        std::chrono::ceil<std::chrono::seconds>(nextRefreshDateTime() - DateTimeProvider::now()).count());
}

void BonusRefresher::onTimeOut(ITimer*) {
    auto lives = PlayerWallet::of(Resources::collectableLifeResourceName);
    if (lives && lives->balance()) PlayerWallet::apply(lives->createDepletingModification());
    // Listeners run before the new stamp is written, so they still read the old one.
    refreshEvent.raise();
    // Must come before startTimer, which would otherwise find the old refresh still due.
    D::i<PersistentPrefsManager>()->set(lastRefreshKey, Text::toText(TimeUtils::getUnixTimeStamp()));
    startTimer();
}

}
