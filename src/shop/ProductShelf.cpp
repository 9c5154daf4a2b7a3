/*
 * Decides for each place which product stands there, if any, and makes the cards for them. choose
 * asks sold whether a product can be had and opensWith whether the player may use it yet. onStart
 * runs fill, which makes one card per frame, and onFrame takes away cards whose product has been
 * removed. isEmpty asks the catalogue and not the cards, so it can be called before the shelf has
 * started.
 */
#include "shop/ProductShelf.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "goods/billing/BillingManager.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/FMResourcesController.h"

namespace game {

DESCRIBE(ProductShelf::Place) {
    d.field("product", &ProductShelf::Place::product).tag("names", "products");
    d.field("until", &ProductShelf::Place::until).tag("names", "products");
}
DESCRIBE(ProductShelf) {
    d.base<Scriptlet>();
    d.field("places", &ProductShelf::places);
    d.field("card", &ProductShelf::card);
    d.field("showsLocked", &ProductShelf::showsLocked);
}

// The level that is played, or comes next, counted from 1.
static int levelOfPlayer() {
    auto levels = RuxaLevelManager::instance();
    auto next = levels && levels->isLoaded() ? levels->getLastAvailableLevel() : nullptr;
    auto session = S::di<AbstractInGameCycleController>();
    auto played = session ? session->currentLvl() : nullptr;
    // Level numbers count from 0 here. With 11 as the next and 4 as the played one the result is
    // 12; with neither known it is 1.
    return 1 + std::max(next ? next->calcLvlNumber() : 0, played ? played->calcLvlNumber() : 0);
}

int ProductShelf::opensWith(const ProductModel& product) {
    auto resources = D::i<BaseResourcesController>();
    int opening = 0;
    for (auto& part : product.modifications()) {
        int level = FMResourcesController::getUnlockingLvlNumber(part->model_name_id);
        bool isBoost = level != std::numeric_limits<int>::max();
        // The largest int marks goods that no level unlocks. For a player on level 10, boosts of
        // levels 8, 12 and 15 give 15, unless the resources already hold the later ones as
        // available; from level 15 on the result is 0.
        if (isBoost && levelOfPlayer() < level &&
            !(resources && resources->isSkillAvailable(part->model_name_id)))
            opening = std::max(opening, level);
    }
    return opening;
}

static std::shared_ptr<ProductModel> sold(const std::string& name) {
    auto manager = D::i<AbstractGEManager>();
    auto product = manager ? manager->getModelManager()->getModel<ProductModel>(name) : nullptr;
    if (!product || product->modifications().empty()) return nullptr;
    auto store = D::i<BillingManager>();
    // Only a price that is there but empty counts as unknown. A product without a price object
    // still passes if the store expects a real price for it.
    bool isUnknown = product->price && product->price->empty; // to the store, once that is open
    bool hasPrice = !product->inGameCurrencyModifications.empty() ||
                    (store && store->shouldHaveRealPrice(name) && !isUnknown);
    return hasPrice ? product : nullptr;
}

std::shared_ptr<ProductModel> ProductShelf::choose(const Place& place) const {
    auto product = sold(place.product);
    if (product && (showsLocked || !opensWith(*product))) return product;
    // The substitute also steps in when the product itself isn't sold, and its own level isn't
    // looked at.
    return place.until.empty() ? nullptr : sold(place.until);
}

bool ProductShelf::isEmpty() const {
    return std::ranges::none_of(places, [this](auto& place) { return bool(choose(place)); });
}

void ProductShelf::onStart() { startSteplet(fill()); }

void ProductShelf::onFrame() {
    std::erase_if(cards_, [](auto& card) {
        // A card with a purchase under way is kept until that is over, even if its product is
        // gone.
        bool isGone = card->product() && *card->product()->isRemoved() && !card->isPurchasing();
        if (isGone) destroy(card->node());
        return isGone;
    });
}

Steplet ProductShelf::fill() {
    constexpr double interval = 0.06, hop = 0.3;
    double begin = Time::real();
    int count = 0;
    for (auto& place : places) {
        auto product = choose(place);
        if (!product) continue;
        auto one = instantiate(card, node());
        one->setActive(true);
        cards_.push_back(one->get<BaseProductController>());
        cards_.back()->updateProduct(product);
        // Delays count from the common start, not from the frame in which a card is made. The
        // third card is due at 0.12 s; made at 0.05 s it waits 0.07 s, and made at 0.2 s it hops
        // at once. Places left out don't raise the count, so they leave no pause.
        double delay = std::max(0.0, begin + interval * count++ - Time::real());
        Tween::scale(one, 1, hop).from(0).delay(delay).ease(Ease::OutBack).realTime();
        co_yield nullptr;
    }
}

}
