/*
 * Shows a discount as a percentage together with its decoration, or hides both.
 */
#include "goods/products/DiscountLabel.h"

#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(DiscountLabel) {
    d.base<Scriptlet>();
    d.field("discountText", &DiscountLabel::discountText);
    d.field("discountArt", &DiscountLabel::discountArt);
}

void DiscountLabel::setDiscount(int discountValue) {
    bool isSeen = discountValue > 0;
    // For 0 or less the old text stays, unseen because its node is switched off.
    if (discountText && isSeen) discountText->text = std::to_string(discountValue) + "%";
    if (discountText) discountText->node()->setActive(isSeen);
    for (auto& art : discountArt) art->setActive(isSeen);
}

}
