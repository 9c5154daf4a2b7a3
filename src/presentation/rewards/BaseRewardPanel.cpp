/*
 * Fades a panel in over time or shows it at once, with a hook for subclasses in both.
 */
#include "presentation/rewards/BaseRewardPanel.h"

#include "engine/motion/Tween.h"

namespace game {

DESCRIBE(BaseRewardPanel) {
    d.base<Scriptlet>();
    d.field("animatedShowTime", &BaseRewardPanel::animatedShowTime);
}

std::string BaseRewardPanel::convertCountToString(int count) {
    return (count ? "+" : "") + std::to_string(count);
}

Steplet BaseRewardPanel::animatedShow() {
    node()->setActive(true);
    Tween::alpha(node(), 1, animatedShowTime).from(0).realTime();
    onAnimatedShow();
    // As long as the fade, so who waits for the steplet goes on when the panel is fully seen.
    co_yield RealSeconds{animatedShowTime};
}

void BaseRewardPanel::immediatelyShow() {
    node()->setActive(true);
    // A fade begun by animatedShow() would otherwise go on and dim the panel again.
    Tween::cancelAll(node());
    Tween::alpha(node(), 1, 0).realTime();
    onImmediatelyShow();
}

}
