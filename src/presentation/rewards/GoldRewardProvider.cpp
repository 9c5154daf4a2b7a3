#include "presentation/rewards/GoldRewardProvider.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Resources.h"
#include "level/session/FMInGameCycleController.h"
#include "models/config/HardLvlController.h"
#include "models/config/IMultiplier.h"
#include "presentation/rewards/StarsRewardProvider.h"

namespace game {

DESCRIBE(GoldRewardProvider) { d.base<ResourceRewardProvider>().creates<IStartService>(); }

GoldRewardProvider::GoldRewardProvider() : ResourceRewardProvider(Resources::goldResourceName) {}

void GoldRewardProvider::earn(const LvlModel& level, RewardDescription& reward) const {
    reward.count = S::di<FMInGameCycleController>()->preWin()->totalReward();
    reward.multiplier = HardLvlController::getHardLvlMultiplier(level);
    auto event = D::i<IMultiplier>();
    if (event && StarsRewardProvider::isOfStory(level))
        reward.multiplier = std::max(reward.multiplier, event->getByName(reward.name));
}

}
