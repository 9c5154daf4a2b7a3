// Knows all that a level pays, and how it is shown:
//
//   auto views = D::i<IRewardProvidersContainer>()->getAndApplyAllRewards(IRewardProvider::GameState::Win, changes);
//
// Its blueprint comes before the providers in content/resources/Services.asset.yaml.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"
#include "presentation/rewards/IRewardProvider.h"

namespace game {

struct RewardView {
    std::string name; // of the resource
    std::string translationKey;
    Ref<Sprite> image;
    int count = 0, multiplier = 1;

    RewardView shows(const RewardDescription& reward) const;
    static void describe(Describe<RewardView>&);
};

class IRewardProvidersContainer {
public:
    virtual ~IRewardProvidersContainer() = default;

    Event<std::string> rewardsChanged; // the name of the resource

    virtual void registerProvider(std::shared_ptr<IRewardProvider> provider) = 0;
    virtual void unregisterProvider(const std::shared_ptr<IRewardProvider>& provider) = 0;
    // The changes are all that is due now. What has no view, or is nothing, is paid unseen.
    virtual std::vector<RewardView> getAndApplyAllRewards(IRewardProvider::GameState state,
                                                          UDModifications& changes) = 0;
    void invokeRewardsChanged(const std::string& name) { rewardsChanged.raise(name); }
};

class RewardProvidersContainer : public Scriptlet, public IRewardProvidersContainer {
public:
    std::vector<RewardView> rewardsByType;

    void registerProvider(std::shared_ptr<IRewardProvider> provider) override;
    void unregisterProvider(const std::shared_ptr<IRewardProvider>& provider) override;
    std::vector<RewardView> getAndApplyAllRewards(IRewardProvider::GameState state,
                                                  UDModifications& changes) override;
    Ref<Sprite> getViewByName(const std::string& name) const;

    void onCreate() override;
    static void describe(Describe<RewardProvidersContainer>&);

private:
    const RewardView* find(const std::string& name) const;

    std::vector<std::shared_ptr<IRewardProvider>> providers_;
};

}
