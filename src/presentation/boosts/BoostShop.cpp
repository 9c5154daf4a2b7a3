/*
 * Turns a failed use of an open boost into an offer to buy it; init has to run first, since it
 * stores the switcher and subscribes.
 */
#include "presentation/boosts/BoostShop.h"

namespace game {

DESCRIBE(BoostShop) { d.base<Scriptlet>(); }

void BoostShop::init(const Ref<BoostSwitcher>& boosts) {
    boosts_ = boosts;
    boosts->failureBoostUsingEventHandler.add({this, &BoostShop::onFailedUse});
}

void BoostShop::onFailedUse(const Ref<Boost>& boost) {
    if (boosts_->isOpen(*boost)) tryPurchaseBoost(boost);
}

}
