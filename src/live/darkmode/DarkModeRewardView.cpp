/*
 * Fills one reward on the bar, places it by its share of the levels, and plays the moment when it
 * is earned. setup has to run first, as updatePosition and showRewardObject read the level count
 * and the product that it stores.
 */
#include "live/darkmode/DarkModeRewardView.h"

#include "core/registry/ComponentProvider.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "ui/popups/IPopupManager.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(DarkModeRewardView) {
    d.base<Scriptlet>();
    d.field("goods", &DarkModeRewardView::goods);
    d.field("gift", &DarkModeRewardView::gift);
    d.field("check", &DarkModeRewardView::check);
    d.field("reward", &DarkModeRewardView::reward);
}

void DarkModeRewardView::setup(const std::shared_ptr<ProductModel>& product, int unitCount) {
    product_ = product;
    unitCount_ = unitCount;
    node()->setActive(true);
    check->setActive(false);
    auto things = goods->buildProductRewardView(product);
    bool isOneThing = things.size() == 1;
    // The number is hidden only for a single thing whose first modification has a delta of 1; with
    // a delta of 3 it stays.
    bool isOnePiece = isOneThing && product->applicableModifications()[0]->change.delta == 1;
    if (isOnePiece) things[0]->node()->child("Amount")->setActive(false);
    goods->node()->setActive(isOneThing);
    gift->setActive(!isOneThing);
}

void DarkModeRewardView::updatePosition(Vec2 start, Vec2 end, int totalCount) {
    // With 3 of 12 levels the share is 0.25, a quarter of the way from start.x to end.x. The max
    // keeps a total of 0 from being a divisor.
    float share = float(unitCount_) / float(std::max(1, totalCount));
    node()->setLocalPosition({start.x + (end.x - start.x) * share, start.y, 0});
}

Steplet DarkModeRewardView::showRewardObject(Ref<SceneNode> place) {
    check->setActive(true);
    Tween::scale(check, 1, 0.3).from(0.3f).ease(Ease::OutBack);
    auto screen = D::i<IPopupParentProvider>();
    if (!reward || !screen || !screen->popupParent()) co_return;
    auto held = PopupRewardObject::create(reward, screen->popupParent(), product_);
    isHeldUp_ = true;
    held->show({this, [this] { isHeldUp_ = false; }});
    if (place) held->node()->setPosition(CameraExtension::getPosition(*held->node(), *place));
    // The callback given to show clears isHeldUp_. If that takes longer than 7 seconds of real
    // time, the waiting ends and the object is destroyed here.
    for (double end = Time::real() + longest; isHeldUp_ && Time::real() < end;) co_yield nullptr;
    if (isHeldUp_ && held) destroy(held->node());
}

}
