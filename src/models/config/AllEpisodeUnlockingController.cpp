#include "models/config/AllEpisodeUnlockingController.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/AbstractGEManager.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(AllEpisodeUnlockingController) { d.base<Scriptlet>(); }

void AllEpisodeUnlockingController::UnlockAllEpisodes() {
    auto levels = RuxaLevelManager::Instance();
    UDModifications opening;
    for (auto& episode : levels->GetSeasonEpisodes(levels->MainSeason())) {
        auto one = episode->EpisodeUserData()->CreateModificationsOnUnlocking();
        if (!episode->EpisodeUserData()->IsOpened()) opening.insert(opening.end(), one.begin(), one.end());
    }
    if (!opening.empty()) D::I<AbstractGEManager>()->getUserDataManager()->applayUDModifications(opening);
}

}
