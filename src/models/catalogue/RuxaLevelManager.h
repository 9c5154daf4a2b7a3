// What the island asks about the player's place among the episodes.
#pragma once

#include "models/catalogue/Match3LevelManager.h"

namespace game {

class RuxaLevelManager : public Match3LevelManager {
public:
    using Match3LevelManager::Match3LevelManager;

    static constexpr int levelsOfEpisode = 15; // the last of them opens the next episode

    static std::shared_ptr<RuxaLevelManager> instance(); // null without game data

    // For whoever is through with a level: its episode is open, and with its last level the next one.
    static UDModifications createCompletionModifications(const Level& level);

    // The number by which a level has tools and boosts: its own, and in a live event's level, or by night, the player's.
    static int getOpeningNumber(const LvlModel& lvl);

    int calcLvlNumberInEpisode(const Level& lvl) const; // from 1; 0 without a level
    Episode getCurrentUserEpisode() const;              // null when all levels are won
    // The current level of a season, unless its episode has this number or a higher one. 0: any episode will do.
    Level getLastAvailableNotBonusLvl(const Season& season = {}, int maxEpisode = 0) const;
};

}
