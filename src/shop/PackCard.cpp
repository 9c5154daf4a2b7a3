/*
 * Moves a pack between its two looks, for sale and paid. A completed purchase brings on the paid
 * look while the base class waits to let the goods out. onPaidOut follows once they have landed,
 * and either closes the shop or puts the first look back, so that the pack can be bought again.
 */
#include "shop/PackCard.h"

#include "core/i18n/Localization.h"
#include "engine/motion/Tween.h"
#include "shop/RuxaShopScrollPopup.h"

namespace game {

DESCRIBE(PackCard) {
    d.base<ProductCard>();
    d.field("title", &PackCard::title);
    d.field("forSale", &PackCard::forSale);
    d.field("paid", &PackCard::paid);
    d.field("light", &PackCard::light);
    d.field("front", &PackCard::front);
}

void PackCard::onProductModelChanged(Sender sender, const Product& previous) {
    ProductCard::onProductModelChanged(sender, previous);
    if (product()) title->text = Localization::get(product()->name());
}

void PackCard::purchasingCompleted(Sender sender) {
    ProductCard::purchasingCompleted(sender);
    forSale->setActive(false);
    paid->setActive(true);
    showPicture("_empty");
    front->setEnabled(true);
    if (auto shop = node()->inParents<RuxaShopScrollPopup>()) shop->dim(true);
    // These tweens last openingTime, the same span the base waits before the goods leave, so the
    // pack has settled by then.
    Tween::scale(node(), 1, openingTime).from(1.06f).ease(Ease::OutBack).realTime();
    Tween::alpha(light, 1, openingTime).from(0).realTime();
    Tween::scale(light, 1, openingTime).from(0.6f).ease(Ease::OutBack).realTime();
}

void PackCard::onPaidOut() {
    auto shop = node()->inParents<RuxaShopScrollPopup>();
    // A card that lies in no such shop has nothing to close and is restored as well.
    if (shop && !shop->staysOpen()) return shop->closePopup();
    if (shop) shop->dim(false);
    Tween::alpha(light, 0, 0.2).realTime();
    front->setEnabled(false);
    paid->setActive(false);
    forSale->setActive(true);
    showPicture("");
    Tween::scale(picture->node(), 1, 0.3).from(0.7f).ease(Ease::OutBack).realTime();
}

}
