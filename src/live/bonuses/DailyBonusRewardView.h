#pragma once

#include "engine/motion/Tween.h"
#include "goods/views/ResourceViewFactoryMap.h"

namespace game {

// A parcel in the row, with what is in it.
class DailyBonusRewardView : public Scriptlet {
public:
    enum class State { Default, Current, Received };

    Ref<ResourceViewFactoryMap> gifts;
    Ref<SceneNode> number;   // on the parcel: where the amount stands
    Ref<SceneNode> paw;      // in place of an amount
    Ref<SceneNode> received; // lies over a taken one
    Ref<SceneNode> rays;     // behind today's

    void initRewardView(std::shared_ptr<ProductModel> product, State state);
    // Pays and lets it fly. False when it couldn't be paid.
    bool receiveReward(const UDModifications& receipt);

    static void describe(Describe<DailyBonusRewardView>&);

private:
    std::shared_ptr<ProductModel> product_;
    Tween breath_;
};

}
