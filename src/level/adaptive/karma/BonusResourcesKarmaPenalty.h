// Who has much in reserve, such as bonus gold or lives, gets less help, and with very much the levels resist a little.
#pragma once

#include "core/game.h"

namespace game {

class ResourceModel;

class BonusResourcesKarmaPenalty {
public:
    static constexpr float maxPenalty = 5;
    static constexpr int minGold = 900, minBonusGold = 450, bonusGoldDivisor = 900;

    static float applyPenalty(float karma); // the same without the game's data
    static float applyPenalty(float karma, const std::vector<std::shared_ptr<ResourceModel>>& resources);

private:
    static int bonusesOf(const ResourceModel& resource);
    static float getMaxKarma(int bonusesCount, bool isBonusLifeInfinite);
};

}
