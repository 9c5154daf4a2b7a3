/*
 * Lowers karma by what the player holds in reserve. Each resource is turned into a count of
 * bonuses; their sum is subtracted, up to maxPenalty, and also sets a ceiling for the result.
 * Without the game's data karma comes back unchanged.
 */
#include "level/adaptive/karma/BonusResourcesKarmaPenalty.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"

namespace game {

namespace {

int amountOf(const ResourceModel& resource) {
    auto data = resource.resourceUserData();
    return data ? data->value() : 0;
}

}

float BonusResourcesKarmaPenalty::applyPenalty(float karma) {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    return models ? applyPenalty(karma, models->getModels<ResourceModel>()) : karma;
}

float BonusResourcesKarmaPenalty::applyPenalty(float karma,
                                               const std::vector<std::shared_ptr<ResourceModel>>& resources) {
    int bonuses = 0;
    bool isBonusLifeInfinite = false;
    for (auto& resource : resources) {
        bonuses = std::min(100, bonuses + bonusesOf(*resource));
        auto data = resource->resourceUserData();
        isBonusLifeInfinite |= resource->name() == "bonusLife" && data && data->isInfinited();
    }
    // The stricter of two limits wins: karma 8 with 4 bonuses falls to 4 and is then held at 2,
    // while karma 3 with 1 bonus becomes 2, far below its ceiling of 10.
    return std::min(karma - std::min(float(bonuses), maxPenalty), getMaxKarma(bonuses, isBonusLifeInfinite));
}

int BonusResourcesKarmaPenalty::bonusesOf(const ResourceModel& resource) {
    // Counts as one bonus, however many there are.
    if (resource.name() == "collectableLife") return amountOf(resource) >= 1;
    // Wider than the amounts, so that adding several large ones does not overflow before the limit
    // of 100.
    int64_t sum = 0;
    for (auto& bonus : resource.bonusResourcesModels()) sum += amountOf(*bonus);
    if (resource.name() != Resources::goldResourceName) return int(std::min<int64_t>(sum, 100));
    if (amountOf(resource) < minGold || sum < minBonusGold) return 0;
    // Reached with at least 450 of bonus gold: 450 divides to 0 and is raised to 1, 1800 gives 2.
    return int(std::clamp<int64_t>(sum / bonusGoldDivisor, 1, 100));
}

float BonusResourcesKarmaPenalty::getMaxKarma(int bonusesCount, bool isBonusLifeInfinite) {
    if (bonusesCount > 5) return -2;
    if (bonusesCount == 5 || isBonusLifeInfinite) return 0;
    return bonusesCount > 2 ? 2 : 10;
}

}
