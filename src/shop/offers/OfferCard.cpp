/*
 * Lets the picture of a product drop into place when the product changes, or shows the bought
 * state if the card has been sold.
 */
#include "shop/offers/OfferCard.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(OfferCard) {
    d.base<ProductCard>();
    d.field("tag", &OfferCard::tag);
    d.field("opens", &OfferCard::opens);
}

void OfferCard::onProductModelChanged(Sender sender, const Product& previous) {
    ProductCard::onProductModelChanged(sender, previous);
    if (!product()) return;
    if (isBought_) return showBought();
    constexpr double fall = 0.2, rest = 0.1, swing = 0.25;
    constexpr float height = 40, angle = 8;
    auto thing = picture->node();
    Vec3 place = thing->localPosition(), size = thing->localScale();
    Tween::moveLocal(thing, place, fall).from(place + Vec3{0, height, 0}).ease(Ease::InQuad).realTime();
    // Starts when the fall of 0.2 is over: the picture lands at 1.05 of its width and 0.95 of its
    // height and recovers within 0.1.
    Tween::scale(thing, size, rest).delay(fall).from(size * Vec3{1.05f, 0.95f, 1}).realTime();
    if (tag)
        Tween::rotateLocal(tag, tag->localEuler(), swing)
            .delay(fall)
            .from(tag->localEuler() + Vec3{0, 0, angle})
            .ease(Ease::OutBack)
            .realTime();
}

void OfferCard::showBought() {
    isBought_ = true;
    if (opens && product()) showPicture("_empty");
}

void OfferCard::purchasingCompleted(Sender sender) {
    // Set before the base call, so that an onPaidOut() from within it isn't overwritten.
    isPayingOut_ = true;
    ProductCard::purchasingCompleted(sender);
    showBought();
}

}
