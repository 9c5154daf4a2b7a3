#include "models/catalogue/RuxaLevelManager.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/SeasonModel.h"
#include "models/ingame/InGameModel.h"

namespace game {

std::shared_ptr<RuxaLevelManager> RuxaLevelManager::instance() {
    auto manager = D::i<AbstractGEManager>();
    return manager ? std::dynamic_pointer_cast<RuxaLevelManager>(manager->getLevelManager()) : nullptr;
}

UDModifications RuxaLevelManager::createCompletionModifications(const Level& level) {
    auto changes = LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_COMPLETED);
    auto open = [&](const Episode& episode) {
        if (episode && !episode->episodeUserData()->isOpened())
            std::ranges::copy(episode->episodeUserData()->createModificationsOnUnlocking(),
                              std::back_inserter(changes));
    };
    auto levels = instance();
    if (!levels || !level->episode()) return changes;
    open(level->episode());
    if (levels->calcLvlNumberInEpisode(level) == levelsOfEpisode)
        open(levels->getNextEpisode(level->episode()));
    return changes;
}

int RuxaLevelManager::getOpeningNumber(const LvlModel& lvl) {
    auto season = lvl.episode() ? lvl.episode()->season() : nullptr;
    bool isOfEvent = season && !season->isMain(), isNight = lvl.inGame() && lvl.inGame()->nightModeOn;
    auto levels = isOfEvent || isNight ? instance() : nullptr;
    int own = lvl.calcLvlNumber() + 1;
    return !levels ? own : isNight ? std::max(own, levels->getUserLevel()) : levels->getUserLevel();
}

int RuxaLevelManager::calcLvlNumberInEpisode(const Level& lvl) const {
    if (!lvl) return 0;
    return int(std::ranges::count_if(getEpisodeLevels(lvl->episode()), [&](auto& other) {
        return other->calcLvlNumber() <= lvl->calcLvlNumber();
    }));
}

RuxaLevelManager::Episode RuxaLevelManager::getCurrentUserEpisode() const {
    auto level = getLastAvailableLevel();
    return level ? level->episode() : nullptr;
}

RuxaLevelManager::Level RuxaLevelManager::getLastAvailableNotBonusLvl(const Season& season,
                                                                      int maxEpisode) const {
    auto level = getLastAvailableLevel(season);
    bool isTooFar = level && maxEpisode > 0 && level->episode()->calcEpisodeNumber() >= maxEpisode;
    return isTooFar ? nullptr : level;
}

}
