/*
 * Collects what the registered providers pay for a level and pairs it with the pictures and texts
 * in rewardsByType. onCreate makes the container known under its interface, and providers register
 * through that. getAndApplyAllRewards lets each provider write into the same changes and returns
 * views in order of registration.
 */
#include "presentation/rewards/RewardProvidersContainer.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(RewardView) {
    d.field("name", &RewardView::name);
    d.field("translationKey", &RewardView::translationKey).tag("names", "texts");
    d.field("image", &RewardView::image);
}
DESCRIBE(RewardProvidersContainer) {
    d.base<Scriptlet>();
    d.field("rewardsByType", &RewardProvidersContainer::rewardsByType);
}

RewardView RewardView::shows(const RewardDescription& reward) const {
    // A key that comes with the reward wins over the one in the table.
    std::string key = reward.localizationKey.empty() ? translationKey : reward.localizationKey;
    return {name, key, image, reward.count, reward.multiplier};
}

void RewardProvidersContainer::onCreate() {
    ComponentProvider::registerComponent<IRewardProvidersContainer>(this);
}

void RewardProvidersContainer::registerProvider(std::shared_ptr<IRewardProvider> provider) {
    // Pointers are compared, so the same object can't pay twice, while two objects of one class
    // both stay.
    if (std::ranges::count(providers_, provider))
        return DebugConsole::log("provider already exists", LogType::Error);
    providers_.push_back(std::move(provider));
}

void RewardProvidersContainer::unregisterProvider(const std::shared_ptr<IRewardProvider>& provider) {
    if (!std::erase(providers_, provider))
        DebugConsole::log("container doesn't contain this provider", LogType::Error);
}

std::vector<RewardView> RewardProvidersContainer::getAndApplyAllRewards(IRewardProvider::GameState state,
                                                                        UDModifications& changes) {
    std::vector<RewardView> views;
    // applyRewards has already run when the view is looked up, so leaving a view out takes nothing
    // from the changes.
    for (auto& provider : providers_)
        for (auto& reward : provider->applyRewards(state, changes))
            if (auto* view = find(reward.name); view && reward.count) views.push_back(view->shows(reward));
    return views;
}

// The first entry wins if a name occurs twice. The pointer leads into rewardsByType and is good
// only until that vector changes.
const RewardView* RewardProvidersContainer::find(const std::string& name) const {
    auto found = std::ranges::find(rewardsByType, name, &RewardView::name);
    return found == rewardsByType.end() ? nullptr : &*found;
}

Ref<Sprite> RewardProvidersContainer::getViewByName(const std::string& name) const {
    auto* view = find(name);
    return view ? view->image : nullptr;
}

}
