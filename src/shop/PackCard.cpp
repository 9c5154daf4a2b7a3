#include "shop/PackCard.h"

#include "core/i18n/Localization.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"
#include "engine/assets/Assets.h"
#include "engine/motion/Tween.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "shop/RuxaShopScrollPopup.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(PackCard) {
    d.base<ProductControllerComponent>();
    d.field("picture", &PackCard::picture);
    d.field("title", &PackCard::title);
    d.field("onlyRow", &PackCard::onlyRow);
    d.field("fewRow", &PackCard::fewRow);
    d.field("upperRow", &PackCard::upperRow);
    d.field("lowerRow", &PackCard::lowerRow);
    d.field("gifts", &PackCard::gifts);
    d.field("forSale", &PackCard::forSale);
    d.field("paid", &PackCard::paid);
    d.field("light", &PackCard::light);
    d.field("front", &PackCard::front);
}

void PackCard::onProductModelChanged(Sender sender, const Product& previous) {
    ProductControllerComponent::onProductModelChanged(sender, previous);
    if (!product()) return;
    title->text = Localization::get(product()->name());
    showPicture("");
    showGoods();
}

void PackCard::showPicture(const std::string& state) const {
    picture->sprite = Assets::load<Sprite>("shop/" + product()->name() + state);
}

void PackCard::showGoods() {
    UDModifications all = product()->applicableModifications(), above, below;
    constexpr size_t few = 3;
    for (auto& part : all) {
        bool isAbove = part->model_name_id == Resources::goldResourceName ||
                       part->field_name == ResourceUserData::infiniteUntilFieldName;
        (isAbove ? above : below).push_back(part);
    }
    onlyRow->show(all.size() == 1 ? all : UDModifications());
    fewRow->show(all.size() > 1 && all.size() <= few ? all : UDModifications());
    upperRow->show(all.size() > few ? above : UDModifications());
    lowerRow->show(all.size() > few ? below : UDModifications());
}

void PackCard::purchasingBegan(Sender) {
    counters_ = FlyingRewardDestination::container()->freeze(product()->applicableModifications());
}

void PackCard::purchasingCompleted(Sender) {
    AudioManager::instance()->soundController().play("till");
    forSale->setActive(false);
    paid->setActive(true);
    showPicture("_empty");
    front->setEnabled(true);
    if (auto shop = node()->inParents<RuxaShopScrollPopup>()) shop->dim(true);
    Tween::scale(node(), 1, openingTime).from(1.06f).ease(Ease::OutBack).realTime();
    Tween::alpha(light, 1, openingTime).from(0).realTime();
    Tween::scale(light, 1, openingTime).from(0.6f).ease(Ease::OutBack).realTime();
    Tween::call(node(), openingTime, {this, &PackCard::payOut}).realTime();
}

void PackCard::payOut() {
    AudioManager::instance()->soundController().play("packOpens");
    auto things = SceneNode::create("Goods", picture->node());
    for (auto& thing : gifts->buildModificationView(product()->applicableModifications(), things)) {
        thing->node()->setActive(true);
        if (auto amount = thing.as<VexelUIResourceView>()) amount->countText->node()->setActive(false);
    }
    flight_ = FlyingRewardAnimation::create(FlyingRewardAnimation::picturesIn(things));
    flight_->animationCompleted.add({this, &PackCard::onPaidOut});
    flight_->play();
}

void PackCard::onPaidOut() {
    constexpr double look = 0.5; // at the counters
    counters_.release();
    Tween::call(node(), look, {this, &PackCard::stepBack}).realTime();
}

void PackCard::stepBack() {
    auto shop = node()->inParents<RuxaShopScrollPopup>();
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
