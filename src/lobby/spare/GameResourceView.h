// The base of what shows a resource in a variant.
#pragma once

#include "data/resources/ResourceModel.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GameResourceView : public Scriptlet {
public:
    virtual void initialize(std::shared_ptr<ResourceModel> resourceModel) {
        resourceModel_ = std::move(resourceModel);
    }
    const std::shared_ptr<ResourceModel>& resourceModel() const { return resourceModel_; }
    static void describe(Describe<GameResourceView>&);

private:
    std::shared_ptr<ResourceModel> resourceModel_;
};

// One that shows a reward.
class GameResourceRewardView : public GameResourceView {
public:
    static void describe(Describe<GameResourceRewardView>&);
};

}
