/*
 * Shows a gift as closed or open, with a bubble that lists its goods. show() fills and places the
 * bubble, toggleBubble() serves taps while the gift is closed, and openIt() swaps the closed
 * picture for the open one.
 */
#include "live/events/framework/EventGift.h"

#include "engine/motion/Tween.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(EventGift) {
    d.base<Scriptlet>();
    d.field("closed", &EventGift::closed);
    d.field("open", &EventGift::open);
    d.field("bubble", &EventGift::bubble);
    d.field("tail", &EventGift::tail);
    d.field("goods", &EventGift::goods);
    d.call("ToggleBubble", &EventGift::toggleBubble);
}

void EventGift::show(const std::shared_ptr<ProductModel>& product, bool isNext, float aside) {
    constexpr float widthOfOne = 84, margin = 46;
    // The views of an earlier call go first, so show() can be called again with another product.
    // Those that are already gone are skipped.
    for (auto& thing : things_)
        if (thing) destroyNow(thing->node());
    things_ = goods->buildProductRewardView(product);
    auto rect = bubble->get<UiRect>();
    // The width follows the number of things: three need 46 + 3 * 84 = 298. The height stays.
    rect->setSizeDelta({margin + widthOfOne * float(things_.size()), rect->sizeDelta().y});
    rect->setAnchoredPosition({aside, rect->anchoredPosition().y});
    auto tailRect = tail->get<UiRect>();
    // Moved the opposite way by the same amount: with 30 aside, the bubble's x is 30 and the
    // tail's is -30.
    tailRect->setAnchoredPosition({-aside, tailRect->anchoredPosition().y});
    bubble->setActive(isNext);
}

void EventGift::toggleBubble() {
    // An opened gift no longer answers to taps.
    if (!closed->isActive()) return;
    bubble->setActive(!bubble->isActive());
    if (bubble->isActive()) Tween::scale(bubble, 1, 0.25).from(0.5f).ease(Ease::OutBack).realTime();
}

void EventGift::openIt(bool isAnimated) {
    bubble->setActive(false);
    closed->setActive(false);
    open->setActive(true);
    if (isAnimated) Tween::scale(open, 1, 0.4).from(1.5f).ease(Ease::OutBack).realTime();
}

}
