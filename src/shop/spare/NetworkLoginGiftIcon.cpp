/*
 * Each time it is enabled, shows or hides giftIcon by loginFBShowGift; without a
 * FacebookOfferManager the icon is hidden.
 */
#include "shop/spare/NetworkLoginGiftIcon.h"

#include "core/registry/ComponentProvider.h"
#include "shop/social/FacebookOfferManager.h"

namespace game {

DESCRIBE(NetworkLoginGiftIcon) {
    d.base<Scriptlet>();
    d.field("giftIcon", &NetworkLoginGiftIcon::giftIcon);
}

void NetworkLoginGiftIcon::onEnable() {
    auto offers = D::i<FacebookOfferManager>();
    if (giftIcon) giftIcon->setActive(offers && offers->loginFBShowGift());
}

}
