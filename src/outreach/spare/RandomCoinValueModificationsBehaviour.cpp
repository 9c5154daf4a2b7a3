/*
 * Replaces the gold among a product's modifications with a random amount, put in front of the
 * others, and keeps that amount for as long as the object lives.
 */
#include "outreach/spare/RandomCoinValueModificationsBehaviour.h"

#include "data/entities/Resources.h"
#include "engine/base/Random.h"
#include "goods/claims/PlayerWallet.h"

namespace game {

DESCRIBE(RandomCoinValueModificationsBehaviour) {
    d.base<ProductModificationsBehaviour>().creates<ProductModificationsBehaviour>().tag("products",
                                                                                         "film_lobby_gift");
}

UDModifications RandomCoinValueModificationsBehaviour::modifications() const {
    auto all = ProductModificationsBehaviour::modifications();
    std::erase_if(all, [](auto& part) { return part->model_name_id == Resources::goldResourceName; });
    // Zero means not drawn yet, which works because a drawn amount is at least 50.
    if (!count_) count_ = Random::shared().range(minValue, maxValue);
    auto gold = PlayerWallet::of(Resources::goldResourceName)->createModificationByValue(count_);
    all.insert(all.begin(), gold.begin(), gold.end());
    return all;
}

}
