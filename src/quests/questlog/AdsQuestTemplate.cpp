/*
 * Shows what the next film pays and hands out that product's modifications. The product is looked
 * up anew at each use, so it follows the place of the film in the sequence, and rowChanged tells
 * listeners when the row should be looked at again.
 */
#include "quests/questlog/AdsQuestTemplate.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/products/Products.h"
#include "goods/adverts/AdvertisementManager.h"
#include "goods/views/FlyingRewardAnimation.h"

namespace game {

DESCRIBE(AdsQuestTemplate) {
    d.base<AdvertisementWatchCompleteAction>();
    d.field("firstVideoReward", &AdsQuestTemplate::firstVideoReward).tag("names", "products");
    d.field("nonFirstVideoReward", &AdsQuestTemplate::nonFirstVideoReward).tag("names", "products");
    d.field("amount", &AdsQuestTemplate::amount);
    d.field("coin", &AdsQuestTemplate::coin);
}

std::shared_ptr<ProductModel> AdsQuestTemplate::product() const {
    bool isFirst = D::i<AdvertisementManager>()->isFirstInSequence();
    return Products::named(isFirst ? firstVideoReward : nonFirstVideoReward);
}

void AdsQuestTemplate::onStart() {
    node()->get<RewardedAdButton>()->availabilityChanged.add({this, &AdsQuestTemplate::show});
    // The event reports changes only, so the state at the start is shown by hand.
    show();
}

void AdsQuestTemplate::show() {
    // A delta of 25 reads "+25"; a part without a delta reads "+0".
    for (auto& part : product()->modifications())
        amount->text = "+" + std::to_string(part->change.delta.value_or(0));
    rowChanged.raise();
}

Action<> AdsQuestTemplate::payment() { return paymentOf(product()->modifications()); }

void AdsQuestTemplate::onWatchSuccessfullyComplete() {
    // The flight is mere show: the modifications come from payment().
    FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(coin))->play();
    rowChanged.raise();
}

}
