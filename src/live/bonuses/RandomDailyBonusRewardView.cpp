/*
 * Holds the product of one box from the draw until the claim. initRewardView() fixes the goods,
 * doubleReward() may replace them once, and receiveReward() takes them out and pays.
 */
#include "live/bonuses/RandomDailyBonusRewardView.h"

#include "goods/products/RewardAnimatedPurchase.h"
#include "live/bonuses/DoubledProduct.h"

namespace game {

DESCRIBE(RandomDailyBonusRewardView) {
    d.base<Scriptlet>();
    d.field("giftBox", &RandomDailyBonusRewardView::giftBox);
    d.field("button", &RandomDailyBonusRewardView::button);
    d.call("Click", &RandomDailyBonusRewardView::click);
    d.call("DoubleReward", &RandomDailyBonusRewardView::doubleReward);
}

// What is seen is given, also when golden hours end meanwhile.
void RandomDailyBonusRewardView::initRewardView(const ProductModel& product) {
    product_ = product.withGoods(product.applicableModifications());
    giftBox->fill(product_);
}

bool RandomDailyBonusRewardView::receiveReward(const BonusModel& model) {
    // Taken out before paying, so a second call finds nothing and returns false, and a late
    // doubleReward() has no effect.
    auto product = std::exchange(product_, {});
    return product && model.userData().isAvailable() && // another device may have had it meanwhile
           RewardAnimatedPurchase::play(product, FlyingRewardAnimation::picturesIn(giftBox->gifts->node()),
                                        model.userData().claim(*product));
}

void RandomDailyBonusRewardView::doubleReward() {
    // Without a product the flag isn't touched, so a call that comes too early doesn't use up the
    // one doubling.
    if (!product_ || std::exchange(isDoubled_, true)) return;
    initRewardView(*doubledProduct(*product_, "ad_fake_DoubleDailyBonus"));
}

}
