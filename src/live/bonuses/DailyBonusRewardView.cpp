/*
 * Fills a parcel with pictures of its goods, dresses it by its state and pays it out.
 * initRewardView has to come first, since it fixes the product that receiveReward claims. When a
 * popup path is set, the parcel pays nothing itself and hands the model to that popup.
 */
#include "live/bonuses/DailyBonusRewardView.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "live/bonuses/BonusPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DailyBonusRewardView) {
    d.base<Scriptlet>();
    d.field("gifts", &DailyBonusRewardView::gifts);
    d.field("number", &DailyBonusRewardView::number);
    d.field("paw", &DailyBonusRewardView::paw);
    d.field("received", &DailyBonusRewardView::received);
    d.field("rays", &DailyBonusRewardView::rays);
    d.field("day", &DailyBonusRewardView::day);
    d.field("rewardPopupPath", &DailyBonusRewardView::rewardPopupPath).tag("names", "popups");
}

// What is seen is given, also when golden hours end meanwhile.
void DailyBonusRewardView::initRewardView(const ProductModel& product, State state, float size) {
    product_ = product.withGoods(product.applicableModifications());
    bool hasNumber = false;
    for (auto& one : gifts->buildProductRewardView(product_)) {
        auto view = one.as<VexelUIResourceView>();
        if (!view || !view->countText) continue;
        auto text = view->countText->node();
        // Only today's parcel shows an amount, and only one, as there is one place for it: of 1,
        // 50 and 3 it is the 50. Without such an amount the paw is shown.
        text->setActive(state == State::Current && !hasNumber && view->resourceCount() > 1);
        if (!text->isActive()) continue;
        hasNumber = true;
        text->setParent(number, Keep::Local);
        text->get<UiRect>()->setAnchoredPosition({0, 0});
        text->get<UiRect>()->setSizeDelta({86, 34});
        view->countText->size = 25;
    }
    paw->setActive(!hasNumber);
    received->setActive(state == State::Received);
    rays->setActive(state == State::Current);
    node()->setLocalScale({size, size, 1});
    if (state == State::Default) {
        constexpr float depth = 27, tilt = 16; // in the parcel
        // Moves the gifts from where they are, so a second call on the same view would sink and
        // tilt them further. showParcels makes new copies each time.
        gifts->node()->setLocalPosition(gifts->node()->localPosition() - Vec3{0, depth, 0});
        gifts->node()->rotate({0, 0, tilt});
    }
    if (state != State::Current) return;
    // Swells from the scale set above, for a size of 1.3 up to 1.339.
    Tween::scale(node(), size * 1.03f, 0.9).ease(Ease::InOutQuad).pingPong(0).realTime();
}

void DailyBonusRewardView::receiveReward(const std::shared_ptr<BonusModel>& model) {
    if (!rewardPopupPath.empty()) return openRewardPopup(model);
    // The claim brings the receipt along, so that goods and count are saved together. On false the
    // parcel keeps its rays and isn't marked as received.
    if (!RewardAnimatedPurchase::play(product_, FlyingRewardAnimation::picturesIn(gifts->node()),
                                      model->userData().claim(*product_)))
        return;
    constexpr double seconds = 0.25;
    rays->setActive(false);
    received->setActive(true);
    Tween::alpha(received, 1, seconds).from(0).realTime();
}

void DailyBonusRewardView::openRewardPopup(const std::shared_ptr<BonusModel>& model) const {
    auto popups = D::i<IPopupManager>();
    if (!popups) return;
    // The handler holds the model itself and nothing of this view, which may be destroyed before
    // the popup opens.
    popups->openPopup(rewardPopupPath, {.opened = [model](const Ref<Popup>& popup) {
                          if (auto window = popup.as<BonusPopup>()) window->init(model);
                      }});
}

}
