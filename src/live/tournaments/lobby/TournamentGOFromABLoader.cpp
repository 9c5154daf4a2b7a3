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
    auto controller = manager ? manager->getCurrentTournamentByEventID(eventId) : nullptr;
    return controller && controller->isTournamentActive() ? controller : nullptr;
}

Steplet TournamentGOFromABLoader::loadOnceItRuns() {
    while (!getDependedComponent()) co_yield nullptr;
    co_yield load();
}

}
