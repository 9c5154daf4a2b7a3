/*
 * Keeps one record for each game state and pays the difference between what is earned and what was
 * handed out before. A level's start clears the records, its win lets the subclass fill that of
 * Win through earn(), and applyRewards() turns what is due into changes.
 */
#include "presentation/rewards/ResourceRewardProvider.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/session/FMInGameCycleController.h"
#include "presentation/rewards/RewardProvidersContainer.h"

namespace game {

DESCRIBE(ResourceRewardProvider) { d.implements<IStartService>(); }

ResourceRewardProvider::ResourceRewardProvider(std::string resourceName) {
    // Both keys must exist, since at() throws for a missing one.
    for (auto state : {GameState::Prelose, GameState::Win}) rewards_[state] = {resourceName};
}

void ResourceRewardProvider::make() {
    // shared_from_this() needs an owner, so this can't happen in the constructor.
    if (auto container = D::i<IRewardProvidersContainer>()) container->registerProvider(shared_from_this());
    subscribe<LevelStarted>({this, &ResourceRewardProvider::reset});
    subscribe<LevelWon>({this, &ResourceRewardProvider::onLevelWon});
}

void ResourceRewardProvider::reset() {
    // Only the name survives; count and applied go to 0, the multiplier to 1.
    for (auto& [state, reward] : rewards_) reward = {reward.name};
}

// Not every won level was begun with a move.
void ResourceRewardProvider::onLevelWon() {
    reset();
    auto session = S::di<FMInGameCycleController>();
    if (session && session->currentLvl()) earn(*session->currentLvl(), rewards_[GameState::Win]);
}

std::vector<RewardDescription> ResourceRewardProvider::applyRewards(GameState state,
                                                                    UDModifications& changes) {
    auto& reward = rewards_.at(state);
    // With 50 earned the first call has 50 due, the next 0. The returned record still holds the
    // whole count.
    int due = reward.count - std::exchange(reward.appliedCount, reward.count);
    if (auto data = due ? PlayerWallet::of(reward.name) : nullptr)
        std::ranges::copy(data->createModificationByValue(due), std::back_inserter(changes));
    return {reward};
}

void ResourceRewardProvider::multiplyCount(int multiplier) {
    // After 50 were paid, a multiplier of 2 raises the count to 150, and the next applyRewards()
    // pays 100. What wasn't applied yet isn't multiplied.
    for (auto& [state, reward] : rewards_) reward.count += multiplier * reward.appliedCount;
    if (auto container = D::i<IRewardProvidersContainer>()) container->invokeRewardsChanged(winReward().name);
}

}
