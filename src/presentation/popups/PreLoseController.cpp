#include "presentation/popups/PreLoseController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/boosts/LevelBoost.h"
#include "models/config/RuxaResources.h"

namespace game {

DESCRIBE(PreLoseController) {
    d.base<Scriptlet>();
    d.field("movesOffers", &PreLoseController::movesOffers);
    d.field("secondsOffers", &PreLoseController::secondsOffers);
    d.field("buyButton", &PreLoseController::buyButton);
    d.field("amount", &PreLoseController::amount);
    d.field("movesView", &PreLoseController::movesView);
    d.field("secondsView", &PreLoseController::secondsView);
    d.field("boostViews", &PreLoseController::boostViews);
    d.call("onPurchased", &PreLoseController::onPurchased);
}

void PreLoseController::initialize(std::shared_ptr<InGameResource> resource, int counter,
                                   const Ref<Popup>& popup) {
    resource_ = std::move(resource);
    counter_ = counter;
    prelosePopup_ = popup;
    buyButton->updateProduct(offerFor(*resource_, counter));
    movesView->setActive(!resource_->isSeconds());
    secondsView->setActive(resource_->isSeconds());
    amount->text = "+" + std::to_string(offered());
    auto boosts = offeredBoosts();
    for (auto& view : boostViews->children()) view->setActive(std::ranges::count(boosts, view->name) > 0);
}

const std::string& PreLoseController::offerFor(const InGameResource& resource, int counter) const {
    auto& offers = resource.isSeconds() ? secondsOffers : movesOffers;
    return offers[size_t(std::clamp(counter, 1, int(offers.size()))) - 1];
}

std::vector<std::string> PreLoseController::offeredBoosts() const {
    std::vector<std::string> boosts;
    if (auto product = buyButton->product())
        for (auto& part : product->modifications())
            if (LevelBoost::isKnown(part->model_name_id)) boosts.push_back(part->model_name_id);
    return boosts;
}

int PreLoseController::offered() const {
    auto* name = resource_->isSeconds() ? RuxaResources::additionalSecondsResourceName
                                        : RuxaResources::additionalMovesResourceName;
    if (auto product = buyButton->product())
        for (auto& part : product->modifications())
            if (part->model_name_id == name) return part->change.delta.value_or(0);
    return 0;
}

void PreLoseController::onPurchased() {
    resource_->modifyAmount(offered());
    if (auto session = S::di<AbstractInGameCycleController>())
        for (auto& boost : offeredBoosts()) LevelBoost::use(*session, boost);
    isRestored_ = true;
    prelosePopup_->closePopup();
}

}
