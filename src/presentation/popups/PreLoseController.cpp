/*
 * Turns a product into what the level's boosts can use, shows it as an offer and, once it is paid,
 * has the boosts use it. Control runs from initialize(), which picks the product by the resource
 * that ran out and by the counter, to onPurchased() and restoreWith(), which closes the popup. The
 * text on the buttons and the later use both come from offersOf(), so what is shown and what is
 * activated follow the same product. The resource and the popup are kept from initialize(), so it
 * has to run before the other steps.
 */
#include "presentation/popups/PreLoseController.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/products/Products.h"

namespace game {

DESCRIBE(PreLoseController) {
    d.base<Scriptlet>();
    d.field("movesOffers", &PreLoseController::movesOffers).tag("names", "products");
    d.field("secondsOffers", &PreLoseController::secondsOffers).tag("names", "products");
    d.field("fuseOffers", &PreLoseController::fuseOffers).tag("names", "products");
    d.field("movesFilm", &PreLoseController::movesFilm).tag("names", "products");
    d.field("secondsFilm", &PreLoseController::secondsFilm).tag("names", "products");
    d.field("fuseFilm", &PreLoseController::fuseFilm).tag("names", "products");
    d.field("buyButton", &PreLoseController::buyButton);
    d.field("amount", &PreLoseController::amount);
    d.field("movesView", &PreLoseController::movesView);
    d.field("secondsView", &PreLoseController::secondsView);
    d.field("filmAmount", &PreLoseController::filmAmount);
    d.field("filmMovesView", &PreLoseController::filmMovesView);
    d.field("filmSecondsView", &PreLoseController::filmSecondsView);
    d.field("boostViews", &PreLoseController::boostViews);
    d.call("onPurchased", &PreLoseController::onPurchased);
}

void PreLoseController::initialize(std::shared_ptr<InGameResource> resource, int counter,
                                   const Ref<Popup>& popup) {
    resource_ = std::move(resource);
    counter_ = counter;
    prelosePopup_ = popup;
    buyButton->updateProduct(offerFor(*resource_, counter));
    bool isTime = resource_->isSeconds();
    for (auto& view : {movesView, filmMovesView}) view->setActive(!isTime);
    for (auto& view : {secondsView, filmSecondsView}) view->setActive(isTime);
    for (auto& [boost, count] : offersOf(*filmOffer())) filmAmount->text = "+" + std::to_string(count);
    // Everything is hidden first, since an earlier offer may have shown other boosts. The frame
    // comes back only if at least one boost of this product has a view.
    for (auto& view : boostViews->children()) view->setActive(false);
    boostViews->setActive(false);
    for (auto& [boost, count] : offersOf(*buyButton->product()))
        if (boost->usesAll())
            amount->text = "+" + std::to_string(count);
        else if (auto view = boostViews->child(boost->skillModelName))
            boostViews->setActive(true), view->setActive(true);
}

const std::string& PreLoseController::offerFor(const InGameResource& resource, int counter) const {
    auto& offers = resource.isMoves() ? movesOffers : resource.isSeconds() ? secondsOffers : fuseOffers;
    // The counter starts at 1, and the last offer repeats. With three offers, 0 and 1 give the
    // first, 2 the second, and 3 or 7 the third. The list must have at least one.
    return offers[size_t(std::clamp(counter, 1, int(offers.size()))) - 1];
}

std::shared_ptr<ProductModel> PreLoseController::filmOffer() const {
    auto& name = resource_->isMoves() ? movesFilm : resource_->isSeconds() ? secondsFilm : fuseFilm;
    return Products::named(name);
}

std::vector<PreLoseController::Offer> PreLoseController::offersOf(const ProductModel& product) {
    std::vector<Offer> offers;
    auto boosts = S::di<BoostSwitcher>();
    // Without the level's boosts the list stays empty. Parts of the product that no boost uses are
    // left out, and a part without a delta counts as 0.
    for (auto& part : boosts ? product.modifications() : UDModifications())
        if (auto boost = boosts->boostFor(part->model_name_id))
            offers.push_back({boost, int(part->change.delta.value_or(0))});
    return offers;
}

void PreLoseController::onPurchased() { restoreWith(*buyButton->product()); }

void PreLoseController::restoreWith(const ProductModel& goods) {
    auto boosts = S::di<BoostSwitcher>();
    // Comes before the boosts are activated, here as in useWhatIsLeft().
    boosts->enableDelayedModifications();
    for (auto& [boost, count] : offersOf(goods))
        for (int i = 0; i < (boost->usesAll() ? 1 : count); ++i) boosts->tryActivateBoost(boost);
    // Set before closing: PreLosePopup looks at it and no longer lets the player give up what was
    // just paid for.
    isRestored_ = true;
    prelosePopup_->closePopup();
}

bool PreLoseController::useWhatIsLeft(const AbstractInGameCycleController& session) {
    auto boosts = S::di<BoostSwitcher>();
    for (auto& boost : boosts->boosts()) {
        // Only boosts that use all they have are considered. Those used one by one stay with the
        // player.
        auto left = boost->usesAll() ? boost->skill() : nullptr;
        if (!left || !left->isAvailable()) continue;
        boosts->enableDelayedModifications();
        boosts->tryActivateBoost(boost);
    }
    // The session decides whether it sufficed: if some resource is still at its end, the level
    // can't go on.
    return session.currentEndedInGameResources().empty();
}

}
