/*
 * Gathers what unlocking would change for each episode of the main season that isn't open yet, and
 * applies it to the player in one go. When all are open already, the player's data isn't touched.
 */
#include "models/spare/AllEpisodeUnlockingController.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(AllEpisodeUnlockingController) { d.base<Scriptlet>(); }

void AllEpisodeUnlockingController::unlockAllEpisodes() {
    auto levels = RuxaLevelManager::instance();
    UDModifications opening;
    for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason())) {
        auto one = episode->episodeUserData()->createModificationsOnUnlocking();
        if (!episode->episodeUserData()->isOpened()) opening.insert(opening.end(), one.begin(), one.end());
    }
    if (!opening.empty()) Player::data()->applyUDModifications(opening);
}

}
