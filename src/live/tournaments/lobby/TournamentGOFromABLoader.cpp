/*
 * Waits until a tournament with the wanted event id is active, then loads the blueprint for it. If
 * several fit, the first in the manager's list is taken.
 */
#include "live/tournaments/lobby/TournamentGOFromABLoader.h"

#include "core/registry/ComponentProvider.h"
#include "live/tournaments/core/ITournamentsManager.h"

namespace game {

DESCRIBE(TournamentGOFromABLoader) {
    describeFields(d);
    d.field("eventId", &TournamentGOFromABLoader::eventId);
}

Ref<BaseTournamentController> TournamentGOFromABLoader::getDependedComponent() {
    auto manager = D::i<ITournamentsManager>();
    if (!manager) return {};
    for (auto& one : manager->tournamentControllers())
        if ((eventId.empty() || one->eventId == eventId) && one->isTournamentActive()) return one;
    return {};
}

// Searches anew at each step, so a tournament that begins later is found, too.
Steplet TournamentGOFromABLoader::loadOnceItRuns() {
    while (!getDependedComponent()) co_yield nullptr;
    co_yield load();
}

}
