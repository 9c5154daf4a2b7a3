/*
 * Builds one view of all the goods it is given, and on closing sends their pictures flying before
 * the base class runs its own closing.
 */
#include "lobby/panels/ArrivedPurchasesPopup.h"

#include "goods/views/FlyingRewardAnimation.h"

namespace game {

DESCRIBE(ArrivedPurchasesPopup) {
    d.base<VexelUIPopup>();
    d.field("factory", &ArrivedPurchasesPopup::factory);
}

void ArrivedPurchasesPopup::init(const UDModifications& goods) {
    auto all = std::make_shared<ProductModel>();
    all->setModifications(goods);
    factory->buildProductRewardView(all);
}

void ArrivedPurchasesPopup::onCloseButton() {
    FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(factory->node()))->play();
    VexelUIPopup::onCloseButton();
}

}
