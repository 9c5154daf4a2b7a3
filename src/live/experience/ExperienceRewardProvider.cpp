#include "live/experience/ExperienceRewardProvider.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "live/experience/ExperienceController.h"
#include "models/config/HardLvlController.h"

namespace game {

DESCRIBE(ExperienceRewardProvider) { d.base<ResourceRewardProvider>().creates<IStartService>(); }

ExperienceRewardProvider::ExperienceRewardProvider() : ResourceRewardProvider(Resources::expResourceName) {}

void ExperienceRewardProvider::earn(const LvlModel& level, RewardDescription& reward) const {
    auto ranks = D::i<ExperienceController>();
    if (!ranks || !ranks->isInitialized() || !ranks->enabled() || Player::level() < ranks->showPopupFrom())
        return;
    reward.count = ranks->calcTotalExperience(HardLvlController::getHardLvlMultiplier(level) - 1);
}

}
