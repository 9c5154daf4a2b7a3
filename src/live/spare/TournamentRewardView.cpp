#include "live/spare/TournamentRewardView.h"

namespace game {

DESCRIBE(TournamentRewardView::RewardView) {
    d.field("resource_name", &TournamentRewardView::RewardView::resourceName);
    d.field("view", &TournamentRewardView::RewardView::view);
    d.field("resource_count", &TournamentRewardView::RewardView::resourceCount);
}
DESCRIBE(TournamentRewardView) {
    d.base<Scriptlet>();
    d.field("rewardView", &TournamentRewardView::rewardView);
}

std::vector<Ref<SceneNode>> TournamentRewardView::setRewardView(
    const std::shared_ptr<ProductModel>& product) {
    std::vector<Ref<SceneNode>> shown;
    if (!product) return shown;
    for (auto& part : product->applicableModifications()) {
        auto amount = part ? part->change.delta : std::nullopt;
        if (part) std::ranges::copy(trySetView(part->model_name_id, amount), std::back_inserter(shown));
    }
    return shown;
}

std::vector<Ref<SceneNode>> TournamentRewardView::trySetView(const std::string& resource,
                                                             std::optional<int> value) {
    constexpr int minute = 60, hour = 60 * minute;
    if (value && resource == "life") *value /= *value >= hour / 2 ? hour : minute;
    std::vector<Ref<SceneNode>> shown;
    for (auto& one : rewardView) {
        if (one.resourceName != resource) continue;
        one.view->setActive(true);
        shown.push_back(one.view);
        if (one.resourceCount) one.resourceCount->text = value ? std::to_string(*value) : "";
    }
    return shown;
}

}
