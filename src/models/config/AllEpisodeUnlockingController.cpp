#include "models/config/AllEpisodeUnlockingController.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/AbstractGEManager.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/Match3LevelManager.h"

namespace game {

DESCRIBE(AllEpisodeUnlockingController) { d.base<Scriptlet>(); }

void AllEpisodeUnlockingController::UnlockAllEpisodes() {
    auto manager = D::I<AbstractGEManager>();
    auto levels = std::dynamic_pointer_cast<Match3LevelManager>(manager->getLevelManager());
    UDModifications opening;
    for (auto& episode : levels->GetSeasonEpisodes(levels->MainSeason())) {
        auto one = episode->EpisodeUserData()->CreateModificationsOnUnlocking();
        if (!episode->EpisodeUserData()->IsOpened()) opening.insert(opening.end(), one.begin(), one.end());
    }
    if (!opening.empty()) manager->getUserDataManager()->applayUDModifications(opening);
}

}
