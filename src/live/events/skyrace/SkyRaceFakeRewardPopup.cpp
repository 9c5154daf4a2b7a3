#include "live/events/skyrace/SkyRaceFakeRewardPopup.h"

#include "engine/motion/Tween.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SkyRaceFakeRewardPopup) {
    d.base<Scriptlet>();
    d.field("placesDescriptions", &SkyRaceFakeRewardPopup::placesDescriptions);
    d.field("popupCloseButton", &SkyRaceFakeRewardPopup::popupCloseButton);
    d.field("productController", &SkyRaceFakeRewardPopup::productController);
    d.field("productViewRoot", &SkyRaceFakeRewardPopup::productViewRoot);
    d.field("pathPoints", &SkyRaceFakeRewardPopup::pathPoints);
}

void SkyRaceFakeRewardPopup::setupFakePopup(std::shared_ptr<ProductModel> product, int place, Claim claim) {
    product_ = std::move(product);
    claim_ = std::move(claim);
    node()->setActive(true);
    productController->updateProduct(product_);
    popupCloseButton->onClick.add({this, &SkyRaceFakeRewardPopup::onCloseButtonClick});
    switchPlaceDescription(place);
    Tween::scale(node(), 1, 0.32).from(0.6f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("Reward");
}

void SkyRaceFakeRewardPopup::switchPlaceDescription(int place) {
    for (int i = 0; i < int(placesDescriptions.size()); ++i)
        placesDescriptions[size_t(i)]->setActive(i == place);
}

// Once, however often it is tapped.
void SkyRaceFakeRewardPopup::onCloseButtonClick() {
    popupCloseButton->onClick.remove({this, &SkyRaceFakeRewardPopup::onCloseButtonClick});
    receiveRewardByAnimatedPurchase();
    closeButtonClickEvent.raise();
}

void SkyRaceFakeRewardPopup::receiveRewardByAnimatedPurchase() {
    FlightPath path;
    for (auto& point : pathPoints) path.points.push_back(point->position());
    RewardAnimatedPurchase::play(product_, FlyingRewardAnimation::picturesIn(productViewRoot), claim_, {},
                                 path);
}

}
