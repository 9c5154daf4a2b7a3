/*
 * Shows a product's picture and goods, and carries a purchase from its start to the landing of the
 * goods. Goods and counters are taken hold of when the purchase begins. After completion payOut
 * waits for openingTime, land for the end of the flight, and onPaidOut for another half second. A
 * purchase that fails or is cancelled only lets go of the counters.
 */
#include "shop/ProductCard.h"

#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(ProductCard) {
    d.base<ProductControllerComponent>();
    d.field("picture", &ProductCard::picture);
    d.field("onlyRow", &ProductCard::onlyRow);
    d.field("fewRow", &ProductCard::fewRow);
    d.field("upperRow", &ProductCard::upperRow);
    d.field("lowerRow", &ProductCard::lowerRow);
    d.field("few", &ProductCard::few);
    d.field("gifts", &ProductCard::gifts);
}

void ProductCard::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    if (!product()) return;
    showPicture("");
    showGoods();
}

void ProductCard::showPicture(const std::string& state) {
    picture->sprite = Assets::load<Sprite>(picturesFolder() + product()->name() + state);
}

// In two rows gold and what is endless comes first, and the upper row isn't shorter than need be.
void ProductCard::showGoods() const {
    UDModifications all = product()->applicableModifications(), above, below;
    // With few at 3, one thing goes to onlyRow, or to fewRow on a card that has no onlyRow; two or
    // three go to fewRow, and four or more are split.
    bool isOnly = onlyRow && all.size() == 1, isFew = !isOnly && int(all.size()) <= few;
    for (auto& part : all) {
        bool isAbove = part->model_name_id == Resources::goldResourceName ||
                       part->field_name == ResourceUserData::infiniteUntilFieldName;
        (isAbove ? above : below).push_back(part);
    }
    // Five goods with one gold among them start as 1 above and 4 below. One moves up, and 2 above
    // 3 stays, since 3 isn't more than 2 + 1.
    while (below.size() > above.size() + 1) {
        above.push_back(below.front());
        below.erase(below.begin());
    }
    bool isMany = !isOnly && !isFew;
    if (onlyRow) onlyRow->show(isOnly ? all : UDModifications());
    fewRow->show(isFew ? all : UDModifications());
    upperRow->show(isMany ? above : UDModifications());
    lowerRow->show(isMany ? below : UDModifications());
}

void ProductCard::purchasingBegan(Sender) {
    // Kept from before the payment, because what is applicable can change once the goods are
    // credited, and payOut has to show what was bought.
    goods_ = product()->applicableModifications();
    counters_ = FlyingRewardDestination::container()->freeze(goods_);
}

void ProductCard::purchasingCompleted(Sender) {
    AudioManager::instance()->soundController().play("till");
    Tween::call(node(), openingTime, {this, &ProductCard::payOut}).realTime();
}

void ProductCard::payOut() {
    AudioManager::instance()->soundController().play(openingSound());
    auto things = SceneNode::create("Goods", picture->node());
    for (auto& thing : gifts->buildModificationView(goods_, things)) {
        thing->node()->setActive(true);
        if (auto amount = thing.as<VexelUIResourceView>()) amount->countText->node()->setActive(false);
    }
    flight_ = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(things));
    // Connected before play, so that the end can't be missed however short the flight is.
    listen(flight_->animationCompleted, {this, &ProductCard::land});
    flight_->play();
}

void ProductCard::land() {
    constexpr double look = 0.5; // at the counters
    counters_.release();
    Tween::call(node(), look, {this, &ProductCard::onPaidOut}).realTime();
}

// A card can go before its goods have landed, and the counters mustn't stay frozen for that.
void ProductCard::onDestroy() { counters_.release(); }

}
