#include "social/friends/PlayerLevel.h"

#include "models/catalogue/RuxaLevelManager.h"

namespace game {

int PlayerLevel::now() {
    auto levels = RuxaLevelManager::instance();
    return levels && levels->isLoaded() ? levels->getUserLevel() : 1;
}

int PlayerLevel::shown(int level) {
    int last = 0;
    auto levels = RuxaLevelManager::instance();
    if (levels && levels->isLoaded() && levels->mainSeason())
        for (auto& episode : levels->getSeasonEpisodes(levels->mainSeason()))
            last += int(levels->getEpisodeLevels(episode).size());
    return std::max(1, last ? std::min(level, last) : level);
}

}
