#include "models/catalogue/RuxaLevelManager.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/AbstractGEManager.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

std::shared_ptr<RuxaLevelManager> RuxaLevelManager::Instance() {
    auto manager = D::I<AbstractGEManager>();
    return manager ? std::dynamic_pointer_cast<RuxaLevelManager>(manager->getLevelManager()) : nullptr;
}

UDModifications RuxaLevelManager::CreateCompletionModifications(const Level& level) {
    auto changes = LvlUserData::createLvlStateModification(level->Id, LvlUserData::LVL_STATE_COMPLETED);
    auto open = [&](const Episode& episode) {
        if (episode && !episode->EpisodeUserData()->IsOpened())
            std::ranges::copy(episode->EpisodeUserData()->CreateModificationsOnUnlocking(),
                              std::back_inserter(changes));
    };
    auto levels = Instance();
    if (!levels || !level->Episode()) return changes;
    open(level->Episode());
    if (levels->CalcLvlNumberInEpisode(level) == LevelsOfEpisode)
        open(levels->GetNextEpisode(level->Episode()));
    return changes;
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
