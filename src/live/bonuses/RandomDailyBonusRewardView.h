// One of the gift boxes.
#pragma once

#include "engine/ui/Button.h"
#include "goods/views/GiftBox.h"
#include "live/bonuses/BonusModel.h"

namespace game {

class RandomDailyBonusRewardView : public Scriptlet {
public:
    Ref<GiftBox> giftBox;
    Ref<Button> button;

    Event<Ref<RandomDailyBonusRewardView>> onGiftBoxClick;
    void click() { onGiftBoxClick.raise(this); }

    void initRewardView(const ProductModel& product);
    bool receiveReward(const BonusModel& model); // false when it couldn't be paid, or was
    void doubleReward();                         // once

    static void describe(Describe<RandomDailyBonusRewardView>&);

private:
    std::shared_ptr<ProductModel> product_; // until it is paid
    bool isDoubled_ = false;
};

}
