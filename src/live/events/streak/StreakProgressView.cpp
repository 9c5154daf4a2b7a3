/*
 * Sets its nodes once, at the start, from the registered StreakEvent; without one it shows a
 * streak of 0.
 */
#include "live/events/streak/StreakProgressView.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(StreakProgressView) {
    d.base<Scriptlet>();
    d.field("progressView", &StreakProgressView::progressView);
    d.field("otherwise", &StreakProgressView::otherwise);
    d.field("PickOne", &StreakProgressView::pickOne);
}

void StreakProgressView::onStart() {
    auto event = D::i<StreakEvent>();
    int streak = event ? event->streak() : 0;
    for (int i = 0; i < int(progressView.size()); ++i) {
        // With a streak of 2, nodes 0, 1 and 2 are shown, or with pickOne node 2 alone.
        bool isShown = pickOne ? i == streak : i <= streak;
        progressView[size_t(i)]->setActive(isShown);
        if (i < int(otherwise.size())) otherwise[size_t(i)]->setActive(!isShown);
    }
}

}
