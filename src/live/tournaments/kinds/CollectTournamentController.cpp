/*
 * Runs a tournament whose points are blocks of one view that burst in levels, and can name that
 * view before the server has been heard. State changes, server updates and resets all go through
 * remember(), which keeps the end time in Prefs while the tournament is in progress and removes it
 * otherwise. targetBlockView() reads that time back only until inited() holds; from then on the
 * live state decides.
 */
#include "live/tournaments/kinds/CollectTournamentController.h"

#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/tournaments/kinds/CollectTournamentInGameController.h"
#include "net/TournamentsServerApi.h"

namespace game {

static constexpr const char* runsUntil = "collectTournament_until";

DESCRIBE(CollectTournamentController) {
    d.base<TournamentControllerWithSubTargets>();
    d.field("targetBlock", &CollectTournamentController::targetBlock);
}

void CollectTournamentController::onCreate() {
    ComponentProvider::registerComponent<ICollectTournament>(this); // for levels that are opened at once
}

void CollectTournamentController::init() {
    TournamentControllerWithSubTargets::init();
    currentStateChanged.add({this, [this](States) { remember(); }});
}

// A level may be opened before the server has answered: until then the tournament goes on that ran the last time.
std::string CollectTournamentController::targetBlockView() const {
    // An empty view means that no block is a target.
    if (inited()) return isTournamentActive() && isTournamentInProgress() ? targetBlock : "";
    // Offline, or without the tournaments API, the stored end isn't looked at and a level gets no
    // targets from it.
    if (!serverApi<TournamentsServerApi>() || !Device::online()) return "";
    constexpr auto longest = std::chrono::days(7);
    auto end = parseDateTime(Prefs::getText(runsUntil));
    auto now = DateTimeProvider::utcNow();
    // The bound is seven days from now: on 1 May it is 8 May. When correct() reports true the end
    // is written back, so the next call starts from that value.
    if (end && StoredMoment::correct(*end, now + longest)) Prefs::setText(runsUntil, toText(*end));
    // The end itself is excluded: at exactly that moment there is no target any more.
    return end && now < *end ? targetBlock : "";
}

void CollectTournamentController::remember() const {
    // The old time has to go once the tournament is over, or the next start would go on with it
    // until the server answers.
    if (isTournamentActive() && isTournamentInProgress())
        Prefs::setText(runsUntil, toText(endOfTournament()));
    else
        Prefs::remove(runsUntil);
}

void CollectTournamentController::updateTournamentInfo(const JSONNode& data) {
    TournamentControllerWithSubTargets::updateTournamentInfo(data);
    // Comes after the base has taken the data in, so that the end just received is the one stored.
    remember();
}

void CollectTournamentController::resetTournament() {
    TournamentControllerWithSubTargets::resetTournament();
    remember();
}

std::shared_ptr<TournamentInGameController> CollectTournamentController::newInGameController() {
    return std::make_shared<CollectTournamentInGameController>(Ref(this));
}

bool CollectTournamentController::isCollected(const std::string& view) const {
    // Asks the single player events, not this tournament: true if an active collect event lists
    // this view among its elements.
    auto manager = D::i<SinglePlayerEventManager>();
    if (!manager) return false;
    return std::ranges::any_of(manager->events(), [&](auto& event) {
        auto stall = event.template as<CollectSinglePlayerEvent>();
        return stall && stall->isActive() &&
               std::ranges::find(stall->collectedData(), view, &CollectedElementInfo::view) !=
                   stall->collectedData().end();
    });
}

std::string CollectTournamentController::getPreLoseInfoPopup() const {
    // With no slice burst yet, or outside a level, inGameScores() is 0 and the empty name stands
    // for no popup.
    return isTournamentInProgress() && inGameScores()
               ? TournamentControllerWithSubTargets::getPreLoseInfoPopup()
               : "";
}

// The slices for getting in count for the group, too.
void CollectTournamentController::onSigningUpSuccess(const JSONNode& data) {
    TournamentControllerWithSubTargets::onSigningUpSuccess(data);
    sendScoresOnServer();
}

}
