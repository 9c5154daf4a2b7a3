#include "presentation/rewards/StarsRewardProvider.h"

#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(StarsRewardProvider) { d.base<ResourceRewardProvider>().creates<IStartService>(); }

StarsRewardProvider::StarsRewardProvider() : ResourceRewardProvider(PlayerWallet::starResource) {}

bool StarsRewardProvider::isPaidBy(const LvlModel& level) {
    auto episode = level.episode();
    return !episode || !episode->season() || episode->season()->isMain();
}

void StarsRewardProvider::earn(const LvlModel& level, RewardDescription& reward) const {
    reward.count = isPaidBy(level);
}

}
