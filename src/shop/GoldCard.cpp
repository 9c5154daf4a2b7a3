#include "shop/GoldCard.h"

#include "core/i18n/Localization.h"
#include "engine/base/Text.h"
#include "engine/ui/Button.h"
#include "shop/ProductShelf.h"

namespace game {

DESCRIBE(GoldCard) {
    d.base<ProductCard>();
    d.field("buyButton", &GoldCard::buyButton);
    d.field("lock", &GoldCard::lock);
    d.field("note", &GoldCard::note);
}

// Few things have a picture of their own; the others are seen as what the player gets.
void GoldCard::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    if (!product()) return;
    showPicture("");
    picture->setEnabled(bool(picture->sprite));
    onlyRow->show(picture->sprite ? UDModifications() : product()->modifications());
    missing_ = 0;
    opensWith_ = ProductShelf::opensWith(*product());
    lock->setActive(opensWith_);
}

// A quick second tap buys nothing.
void GoldCard::purchasingCompleted(Sender sender) {
    ProductCard::purchasingCompleted(sender);
    buyButton->get<Button>()->interactable = false;
}

void GoldCard::onPaidOut() { buyButton->get<Button>()->interactable = true; }

// What fills up brings no more than is missing. All is there in its own picture.
void GoldCard::showMissing() {
    bool isFull = !product()->applicableModificationsAvailable();
    auto goods = isFull ? UDModifications() : product()->applicableModifications();
    int64_t missing = goods.empty() ? 0 : goods.front()->change.delta.value_or(0);
    if (missing == std::exchange(missing_, missing)) return;
    picture->setEnabled(!missing);
    onlyRow->show(goods);
}

void GoldCard::onFrame() {
    if (!product()) return;
    if (picture->sprite) showMissing();
    bool isFull = !product()->applicableModificationsAvailable();
    buyButton->setActive(!opensWith_ && !isFull);
    note->text = opensWith_ ? Text::format(Localization::get("level"), opensWith_)
                 : isFull   ? Localization::get("lives_full")
                            : "";
}

}
