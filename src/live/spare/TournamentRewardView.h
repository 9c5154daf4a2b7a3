// Shows what a product holds with pictures that are there already, one for each resource.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/ui/Label.h"

namespace game {

class TournamentRewardView : public Scriptlet {
public:
    struct RewardView {
        std::string resourceName;
        Ref<SceneNode> view;
        Ref<Label> resourceCount; // may be missing
        static void describe(Describe<RewardView>&);
    };
    std::vector<RewardView> rewardView;

    // Both give the views that are switched on by it. Lives that last for a while are counted in hours or minutes.
    std::vector<Ref<SceneNode>> setRewardView(const std::shared_ptr<ProductModel>& product);
    std::vector<Ref<SceneNode>> trySetView(const std::string& resource, std::optional<int> value);

    static void describe(Describe<TournamentRewardView>&);
};

}
