#include "shop/GoldCard.h"

#include "core/i18n/Localization.h"
#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "shop/ProductShelf.h"

namespace game {

DESCRIBE(GoldCard) {
    d.base<ProductControllerComponent>();
    d.field("goods", &GoldCard::goods);
    d.field("picture", &GoldCard::picture);
    d.field("buyButton", &GoldCard::buyButton);
    d.field("lock", &GoldCard::lock);
    d.field("note", &GoldCard::note);
}

void GoldCard::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    if (!product()) return;
    picture->sprite = Assets::load<Sprite>("shop/" + product()->name());
    picture->node()->setActive(bool(picture->sprite));
    goods->node()->setActive(!picture->sprite);
    if (!picture->sprite) goods->show(product()->modifications());
    opensWith_ = ProductShelf::opensWith(*product());
    lock->setActive(opensWith_);
}

void GoldCard::onFrame() {
    if (!product()) return;
    bool isFull = !product()->applicableModificationsAvailable();
    buyButton->setActive(!opensWith_ && !isFull);
    note->text = opensWith_ ? Text::format(Localization::get("level"), opensWith_)
                 : isFull   ? Localization::get("lives_full")
                            : "";
}

}
