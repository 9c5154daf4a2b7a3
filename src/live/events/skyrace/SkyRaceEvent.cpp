#include "live/events/skyrace/SkyRaceEvent.h"

#include "core/i18n/Localization.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "live/events/skyrace/SkyRaceController.h"
#include "lobby/scenarios/Visit.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SkyRaceEvent) {
    d.base<SimpleSinglePlayerEvent>();
    d.field("noInternetPopupName", &SkyRaceEvent::noInternetPopupName).tag("names", "popups");
}

void SkyRaceEvent::init() {
    SimpleSinglePlayerEvent::init();
    isComplete_ = node()->get<SkyRaceController>()->checkContent();
}

bool SkyRaceEvent::isReadyToActivate() const {
    return isComplete_ && SimpleSinglePlayerEvent::isReadyToActivate();
}

bool SkyRaceEvent::isInternetAvailable() { return Device::online(); }

bool SkyRaceEvent::isEventAccepted() const { return getGroupIntUserDataValue(acceptedKey, -1) != -1; }

void SkyRaceEvent::grantAccess() {
    setGroupIntUserDataValue(acceptedKey, 1);
    notifySomethingHappened();
}

bool SkyRaceEvent::startNewEvent() {
    setGroupIntUserDataValue(acceptedKey, -1);
    D::i<IPersistentPrefs>()->setString(name() + runKey, toText(DateTimeProvider::now(), "yyyy-MM-dd"));
    return SimpleSinglePlayerEvent::startNewEvent();
}

std::vector<std::string> SkyRaceEvent::runPrefs() const {
    auto prefs = SimpleSinglePlayerEvent::runPrefs();
    std::ranges::copy(SkyRaceController::prefs(), std::back_inserter(prefs));
    prefs.push_back(key(runKey));
    if (eventGroup) prefs.push_back(eventGroup->groupPrefPrefix + acceptedKey);
    return prefs;
}

int SkyRaceEvent::storedLevels(const SharedRun& run) const {
    return std::min(run.sum(levelsKey), node()->get<SkyRaceController>()->maxEventLvlsProgress);
}

void SkyRaceEvent::followOtherDevices() {
    SimpleSinglePlayerEvent::followOtherDevices();
    if (isReallyActivated()) raceActivatedEvent.raise();
}

std::string SkyRaceEvent::claimId(const std::string& step) const {
    return name() + "." + runValue(name() + runKey) + "." + step;
}

// Its icon and windows find the race ready.
void SkyRaceEvent::onReallyActivated() {
    if (isActive()) raceActivatedEvent.raise();
    SimpleSinglePlayerEvent::onReallyActivated();
}

bool SkyRaceEvent::deactivate() {
    setGroupIntUserDataValue(acceptedKey, -1);
    return SimpleSinglePlayerEvent::deactivate();
}

void SkyRaceEvent::showProgressExternal() {
    if (!isInternetAvailable()) return openEventPopup(noInternetPopupName);
    openEventPopup(isEventAccepted() ? mainPopupName : startEventPopupName);
}

// Once a day, and to who has come to the clouds.
void SkyRaceEvent::openMainPopupByScenario() {
    auto open = [this](Action<> done) {
        Visit::noteTold(name());
        openEventPopup(mainPopupName, std::move(done));
    };
    addSafeIdleScenario(isAnythingDue() ? LobbyTurn::Earned : LobbyTurn::Order, open, [this] {
        return !isFinished() && isInternetAvailable() && (Visit::isNews(name()) || isAnythingDue());
    });
}

// Who was among the first three and left the chest where it was gets it now.
void SkyRaceEvent::payWhatIsDue(Action<> done) {
    auto race = node()->get<SkyRaceController>();
    auto reward = race->dueReward();
    auto popups = D::i<IPopupManager>();
    if (!reward || !popups) return done();
    popups->openPopup("RewardPopup",
                      {.opened = {this,
                                  [race, reward](const Ref<Popup>& popup) {
                                      int place = race->curUserData()->playerPlace + 1;
                                      popup->objectiveInit(
                                          {Value(reward), Value(race->rewardClaim()),
                                           Value(Text::format(Localization::get("tour_place_far"), place))});
                                  }},
                       .closed = {this, [done](Ref<Popup>) { done(); }},
                       .aborted = {this, [race, reward, done](std::string) {
                                       Claims::pay(*reward, race->rewardClaim());
                                       done();
                                   }}});
}

void SkyRaceEvent::payUnseen() {
    raceActivatedEvent.raise(); // the race may be another one
    auto race = node()->get<SkyRaceController>();
    if (auto reward = race->dueReward()) Claims::pay(*reward, race->rewardClaim());
}

bool SkyRaceEvent::isAnythingDue() const { return bool(node()->get<SkyRaceController>()->dueReward()); }

// Whoever has opened his chest in the race's window knows it all.
bool SkyRaceEvent::hasSummary() const {
    return isEventAccepted() && levelsProgress() > 0 && !node()->get<SkyRaceController>()->isChestOpened();
}

void SkyRaceEvent::debugSetProgress(int progress) {
    auto race = node()->get<SkyRaceController>();
    race->join();
    race->setUserProgress(progress);
    markStartShown();
}

}
