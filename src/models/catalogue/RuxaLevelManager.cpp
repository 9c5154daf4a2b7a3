#include "models/catalogue/RuxaLevelManager.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/AbstractGEManager.h"

namespace game {

std::shared_ptr<RuxaLevelManager> RuxaLevelManager::Instance() {
    auto manager = D::I<AbstractGEManager>();
    return manager ? std::dynamic_pointer_cast<RuxaLevelManager>(manager->getLevelManager()) : nullptr;
}

int RuxaLevelManager::CalcLvlNumberInEpisode(const Level& lvl) const {
    if (!lvl) return 0;
    return int(std::ranges::count_if(GetEpisodeLevels(lvl->Episode()), [&](auto& other) {
        return other->calcLvlNumber() <= lvl->calcLvlNumber();
    }));
}

RuxaLevelManager::Episode RuxaLevelManager::GetCurrentUserEpisode() const {
    auto level = GetLastAvailableLevel();
    return level ? level->Episode() : nullptr;
}

RuxaLevelManager::Level RuxaLevelManager::GetLastAvailableNotBonusLvl(const Season& season,
                                                                      int maxEpisode) const {
    auto level = GetLastAvailableLevel(season);
    bool isTooFar = level && maxEpisode > 0 && level->Episode()->CalcEpisodeNumber() >= maxEpisode;
    return isTooFar ? nullptr : level;
}

}
