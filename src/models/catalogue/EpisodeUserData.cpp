/*
 * Tells whether an episode is open, and builds the change that opens it.
 */
#include "models/catalogue/EpisodeUserData.h"

#include "models/catalogue/EpisodeModel.h"

namespace game {

DESCRIBE(EpisodeUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "episodes");
}

// Asks back along the chain: an episode with its own field set still counts as closed when an
// earlier one is closed or has no user data.
bool EpisodeUserData::isOpened() const {
    if (!isOpenedField.value()) return false;
    auto episode = std::static_pointer_cast<EpisodeModel>(model());
    auto previous = episode ? episode->previousEpisode() : nullptr;
    return !previous || (previous->episodeUserData() && previous->episodeUserData()->isOpened());
}

UDModifications EpisodeUserData::createModificationsOnUnlocking() const {
    return {UDModification::createUDModification<EpisodeModel>(model()->name(), isOpenedField.name(),
                                                               {.value = 1})};
}

}
