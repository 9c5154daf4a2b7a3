/*
 * Runs an endless loop that waits, picks a boost other than the last one and plays the effect on
 * it.
 */
#include "presentation/popups/PreingameBoostHighlighter.h"

namespace game {

DESCRIBE(PreingameBoostHighlighter) {
    d.base<Scriptlet>();
    d.field("delay", &PreingameBoostHighlighter::delay);
    d.field("boostControllers", &PreingameBoostHighlighter::boostControllers);
    d.field("highlighEffect", &PreingameBoostHighlighter::highlighEffect);
}

Steplet PreingameBoostHighlighter::highlight() {
    Random chance(1); // decoration doesn't touch the game's chance
    Ref<PreingameBoostController> last;
    for (;;) {
        // The wait comes first in each round, so that a round without a pick still yields and
        // can't spin.
        co_yield RealSeconds{delay};
        std::vector<Ref<PreingameBoostController>> unused;
        for (auto& boost : boostControllers)
            if (boost != last && !boost->BoostUsage() && !boost->IsLocked()) unused.push_back(boost);
        last = unused.empty() ? nullptr : unused[size_t(chance.range(0, int(unused.size())))];
        // With a single candidate this skips every second round: it was the last, is left out
        // once, then counts again.
        if (!last) continue;
        highlighEffect->node()->setPosition(last->node()->position());
        highlighEffect->play();
        // The effect is shared, so it ends before it moves on.
        co_yield RealSeconds{highlighEffect->duration};
    }
}

}
