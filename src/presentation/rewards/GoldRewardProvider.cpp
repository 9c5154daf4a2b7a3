/*
 * Supplies the gold for a won level from the show that followed it; registering, resetting and
 * paying are left to the base class.
 */
#include "presentation/rewards/GoldRewardProvider.h"

#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "level/session/FMInGameCycleController.h"
#include "models/config/HardLvlController.h"

namespace game {

DESCRIBE(GoldRewardProvider) { d.base<ResourceRewardProvider>().creates<IStartService>(); }

GoldRewardProvider::GoldRewardProvider() : ResourceRewardProvider(Resources::goldResourceName) {}

void GoldRewardProvider::earn(const LvlModel& level, RewardDescription& reward) const {
    auto show = S::di<FMInGameCycleController>()->preWin();
    reward.count = show->totalReward();
    // The larger one counts, not the product: 2 and 4 are told as 4.
    reward.multiplier = std::max(HardLvlController::getHardLvlMultiplier(level), show->totalMultiplier());
}

}
