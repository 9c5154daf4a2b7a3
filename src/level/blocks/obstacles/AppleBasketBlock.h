// A basket on four positions. Each hit throws out a mango, which is collected at once; it goes with the last one.
#pragma once

#include "level/blocks/special/CompositeBlock.h"
#include "level/blocks/special/ICountdown.h"

namespace game {

class AppleBasketBlock : public CompositeBlock, public virtual ICountdown {
public:
    static constexpr int usualApples = 8;

    int countdownValue() const override { return apples_; } // that are left

    void setBlockModel(std::shared_ptr<const BlockModel> model) override;
    bool damage(DamageType type, bool makeCarpet = false, bool isSilent = false) override;
    bool canProduceBlock(const BlockModel& model) const override {
        return model.view.starts_with("appleBlockView");
    }
    static void describe(Describe<AppleBasketBlock>&);

protected:
    void onInitializationCompleteTrigger() override;

private:
    int apples_ = 0;
};

}
