#include "live/tournaments/kinds/AttemptTournamentBlobController.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(AttemptTournamentBlobController) { d.base<BlobController>(); }

void AttemptTournamentBlobController::onCreate() {
    SceneComponentProvider::registerComponent<AttemptTournamentBlobController>(this);
}

void AttemptTournamentBlobController::showBlob() { externalDisplay(); }

}
