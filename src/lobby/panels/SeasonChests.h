// The chests of the season beside the main one: in each episode three, opened by the 3rd, the 8th and the 15th level won.
#pragma once

#include "goods/claims/Claims.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class SeasonChests {
public:
    static constexpr const char* seasonName = "seasonChests";
    static constexpr int chests = 3, completeAt = 15; // of an episode: its chests, its levels
    static constexpr std::array<int, chests> awardAt{3, 8, completeAt};

    static int getOpenChestsCount(int levelsWon) { // in one episode
        return int(std::ranges::count_if(awardAt, [=](int level) { return level <= levelsWon; }));
    }
    static std::shared_ptr<LvlModel> nextLevel(); // null: there is none
    // Chests that the player has been given, and all that the won levels have opened, in all episodes together.
    static int taken();
    static int earned();
    // What a chest of an episode holds, by its place; null when the catalogue lacks it.
    static std::shared_ptr<ProductModel> award(int chest);
    // The next chest that is due: its award, empty when the catalogue lacks it, and the counter that it is taken with.
    static std::shared_ptr<ProductModel> nextAward();
    static Claim nextClaim();
};

}
