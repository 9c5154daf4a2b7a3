/*
 * Keeps what the popup is to pay and pays it on closing. objectiveInit turns the first argument
 * into a gift product, stores it beside the claim and the opening time, and has makeProductView
 * build the pictures. onHide then hands the stored product and claim to
 * RewardAnimatedPurchase::play, with the pictures as targets. AwardTaken goes out only if that
 * call returns true.
 */
#include "presentation/rewards/RewardPopupView.h"

#include "core/eventbus/GameEvents.h"
#include "data/entities/AbstractGEManager.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "presentation/Events.h"
#include "ui/popups/PopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(RewardPopupView) {
    d.base<VexelUIPopup>();
    d.field("factory", &RewardPopupView::factory);
    d.field("title", &RewardPopupView::title);
    d.call("OnGetButtonClick", &RewardPopupView::onCloseButton);
}

void RewardPopupView::objectiveInit(const PopupArguments& arguments) {
    if (arguments.empty()) return;
    openTime_ = PopupManager::instance()->activePopupOpenTime();
    product_ = productOf(arguments[0]);
    if (arguments.size() > 1) {
        // Plain text fills both fields: "race.14" becomes the id and the mark alike. Without a
        // second argument the claim keeps its defaults.
        if (auto* claim = arguments[1].peek<Claim>())
            claim_ = *claim;
        else
            claim_.id = claim_.mark = arguments[1].as<std::string>();
    }
    if (arguments.size() > 2 && title) {
        title->setEnabled(false); // or it would write the usual word once more
        title->setValue(arguments[2].as<std::string>());
    }
    makeProductView(product_);
    AudioManager::instance()->soundController().play("Reward");
}

std::shared_ptr<ProductModel> RewardPopupView::productOf(const Value& value) const {
    auto* product = value.peek<std::shared_ptr<ProductModel>>();
    // A null product pointer isn't taken here; it falls through to the lookup by name, finds no
    // text and ends as nullptr.
    if (product && *product) return (*product)->asGift();
    auto* name = value.peek<std::string>();
    auto manager = D::i<AbstractGEManager>();
    auto found = name && manager ? manager->getModelManager()->getModel<ProductModel>(*name) : nullptr;
    return found ? found->asGift() : nullptr;
}

void RewardPopupView::makeProductView(const std::shared_ptr<ProductModel>& product) {
    if (!factory || !product) return;
    auto count = float(factory->buildProductRewardView(product).size());
    // Up to two pictures keep their size; five are scaled by 2.5 / 5 = 0.5. The factor multiplies
    // the present scale, so calling this again with many goods shrinks the node further.
    constexpr float inFullSize = 2.5f;
    if (count > inFullSize)
        factory->node()->setLocalScale(factory->node()->localScale() * (inFullSize / count));
}

void RewardPopupView::onHide(PopupState previous, bool isSilent) {
    FlyingRewardAnimation::Targets pictures;
    if (factory) pictures = FlyingRewardAnimation::picturesIn(factory->node());
    if (product_ && RewardAnimatedPurchase::play(product_, pictures, claim_))
        notify(AwardTaken{product_->name(), openTime_});
    VexelUIPopup::onHide(previous, isSilent);
}

}
