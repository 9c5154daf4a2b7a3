/*
 * Chooses what the shop shows first and moves between that and the full list. The start context
 * and the tracking context have to be set before onStart and the first pay-out, which read them.
 * Sets and boosters lead straight into the full list and scroll to their place; any other start
 * shows the tier that matches the player's average purchase. Cards inside the shop use staysOpen
 * and dim while they pay out.
 */
#include "shop/RuxaShopScrollPopup.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/parameters/GameParameters.h"
#include "data/profile/UserProfileController.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "goods/products/CurrencyPopupController.h"
#include "shop/ProductShelf.h"

namespace game {

DESCRIBE(RuxaShopScrollPopup) {
    d.base<VexelUIPopup>();
    d.field("fullPacksList", &RuxaShopScrollPopup::fullPacksList);
    d.field("moreButton", &RuxaShopScrollPopup::moreButton);
    d.field("shopTiers", &RuxaShopScrollPopup::shopTiers);
    d.field("scroll", &RuxaShopScrollPopup::scroll);
    d.field("sets", &RuxaShopScrollPopup::sets);
    d.field("boosters", &RuxaShopScrollPopup::boosters);
    d.field("veil", &RuxaShopScrollPopup::veil);
    d.call("OnMoreOffersButtonClick", &RuxaShopScrollPopup::onMoreOffersButtonClick);
}

void RuxaShopScrollPopup::initShopTracking(const std::string& shopContext) {
    // Only the first call counts: a shop opened by the player stays open after a purchase, even if
    // a later call names another context.
    if (std::exchange(isTracked_, true)) return; // who is short of gold inside the shop is still there
    staysOpen_ = shopContext == CurrencyPopupController::byPlayer;
}

void RuxaShopScrollPopup::setStartingShopContext(ShopContext context) {
    // The first call merely stores the context for onStart. A later one takes the full list, if it
    // is in view, back to its beginning.
    bool isOpen = std::exchange(start_, context).has_value();
    if (isOpen && fullPacksList->isActive()) startSteplet(scrollTo(nullptr));
}

// To the first pack, where no place is given. The list may still be growing.
Steplet RuxaShopScrollPopup::scrollTo(Ref<SceneNode> place) {
    constexpr double time = 0.4;
    // The target is worked out anew in each frame, as the content's size may change meanwhile.
    // Each step covers a quarter of the way that is left, so after four steps about 32% of it
    // remains.
    for (double end = Time::real() + time; Time::real() < end; co_yield nullptr) {
        auto content = scroll->content;
        float room = content->size().x - scroll->node()->get<UiRect>()->size().x;
        // Half the width is taken off to get from the middle of the place to its left edge.
        float left = place ? place->localPosition().x - place->get<UiRect>()->rect().width / 2 -
                                 content->rect().min().x
                           : 0;
        Vec2 at = scroll->position();
        // Content of 2000 in a view of 800 leaves a room of 1200, so a place at 600 gives 0.5, and
        // one at 1500 is held at 1. Content that fits gives 0, which also avoids a division by
        // zero.
        float wanted = room > 0 ? std::clamp(left / room, 0.f, 1.f) : 0;
        scroll->setPosition({std::lerp(at.x, wanted, 0.25f), at.y});
    }
}

void RuxaShopScrollPopup::dim(bool isDimmed) const {
    // Active before either fade, or it wouldn't be seen; after fading out it is switched off.
    veil->setActive(true);
    Tween::alpha(veil, isDimmed ? 1 : 0, 0.2).realTime().onComplete({veil.get(), [veil = veil, isDimmed] {
                                                                         veil->setActive(isDimmed);
                                                                     }});
}

// From which average price on a tier is shown. One that can't be read is never reached.
static float priceOf(const std::string& text) {
    if (auto price = StringTools::floatTryParse(text)) return *price;
    DebugConsole::log("\"" + text + "\" is no price of a tier", LogType::Warning);
    return std::numeric_limits<float>::max();
}

// The highest one whose price is below the average of the player's purchases.
size_t RuxaShopScrollPopup::tierOfPlayer() const {
    auto parameters = D::i<GameParameters>();
    auto prices = parameters ? parameters->data()[tierSettingsKey] : GameParametersCollection();
    auto warn = [](const std::string& text) { DebugConsole::log(text, LogType::Warning); };
    if (!prices.count()) {
        warn("GameParameters hasn't tier settings!");
        return 0;
    }
    if (size_t(prices.count()) != shopTiers.size())
        warn("JSON Settings for and tiers popup tier settings has different size!");
    auto profile = UserProfileController::instance();
    float weight = profile && profile->userProfile() ? profile->userProfile()->avgPurchaseWeight() : 0;
    // From the highest tier down, the first price below the average wins. With prices 0, 5 and 20
    // an average of 12 gives tier 1, while exactly 5 gives tier 0. The price of tier 0 is never
    // read, as that tier is what remains.
    for (int tier = int(shopTiers.size()) - 1; tier > 0; --tier)
        if (priceOf(prices.getString(tier, "0.0")) < weight) return size_t(tier);
    return 0;
}

void RuxaShopScrollPopup::show(const Ref<SceneNode>& packs) const {
    // One view at a time: a tier hides the other tiers and the full list, and the button to the
    // full list is seen only with a tier.
    for (auto& tier : shopTiers) tier->setActive(tier == packs);
    fullPacksList->setActive(packs == fullPacksList);
    moreButton->setActive(packs != fullPacksList);
}

void RuxaShopScrollPopup::onStart() {
    VexelUIPopup::onStart();
    auto start = start_.value_or(ShopContext::Golds);
    if (start == ShopContext::Sets || start == ShopContext::Boosters) {
        show(fullPacksList);
        startSteplet(scrollTo(start == ShopContext::Sets ? sets : boosters));
    } else {
        // There must be at least one tier, since tierOfPlayer falls back to index 0.
        auto tier = shopTiers[tierOfPlayer()];
        // A tier with nothing to sell would leave the window bare, so the full list takes its
        // place.
        show(tier->get<ProductShelf>()->isEmpty() ? fullPacksList : tier);
    }
}

void RuxaShopScrollPopup::onMoreOffersButtonClick() {
    show(fullPacksList);
    // Raised after the switch, so listeners find the full list already active.
    onMoreButtonClicked.raise(fullPacksList);
}

}
