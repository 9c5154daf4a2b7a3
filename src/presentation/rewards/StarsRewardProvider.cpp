/*
 * Pays one star for a story level that dark mode hasn't started, and none otherwise.
 */
#include "presentation/rewards/StarsRewardProvider.h"

#include "core/ports/IDarkMode.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(StarsRewardProvider) { d.base<ResourceRewardProvider>().creates<IStartService>(); }

StarsRewardProvider::StarsRewardProvider() : ResourceRewardProvider(PlayerWallet::starResource) {}

// A level without an episode or season counts as story here, whereas LevelScenario::isMainSeason
// says no to it.
bool StarsRewardProvider::isOfStory(const LvlModel& level) {
    auto episode = level.episode();
    return !episode || !episode->season() || episode->season()->isMain();
}

bool StarsRewardProvider::isPaidBy(const LvlModel& level) {
    return isOfStory(level) && !IDarkMode::instance()->hasStarted(level);
}

void StarsRewardProvider::earn(const LvlModel& level, RewardDescription& reward) const {
    // The bool becomes 1 or 0.
    reward.count = isPaidBy(level);
}

}
