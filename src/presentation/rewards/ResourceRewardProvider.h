// Pays an amount of one resource for a won level. A kind says how much that is:
//
//   class StarsRewardProvider : public ResourceRewardProvider { … RewardDescription earned(const LvlModel&) const override; };
//
// Each is a service, see content/resources/Services.asset.yaml.
#pragma once

#include "core/ports/IStartService.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/rewards/IRewardProvider.h"

namespace game {

class ResourceRewardProvider : public std::enable_shared_from_this<ResourceRewardProvider>,
                               public IRewardProvider,
                               public IStartService {
public:
    explicit ResourceRewardProvider(std::string resourceName);

    const RewardDescription& winReward() const { return rewards_.at(GameState::Win); }
    const RewardDescription& preLoseReward() const { return rewards_.at(GameState::Prelose); }

    std::vector<RewardDescription> applyRewards(GameState state, UDModifications& changes) override;
    void multiplyCount(int multiplier); // adds what was paid so often; it is due with the next call

    void make() override;
    static void describe(Describe<ResourceRewardProvider>&);

protected:
    virtual void earn(const LvlModel& level, RewardDescription& reward) const = 0; // its count, which is 0

private:
    void reset();
    void onLevelWon();

    std::map<GameState, RewardDescription> rewards_;
};

}
