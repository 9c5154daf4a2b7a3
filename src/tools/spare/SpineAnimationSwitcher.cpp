/*
 * Draws a button that plays a random animation of the figure, looped.
 */
#include "tools/spare/SpineAnimationSwitcher.h"

#include "engine/base/Random.h"
#include "engine/ui/Gui.h"

namespace game {

DESCRIBE(SpineAnimationSwitcher) {
    d.base<Scriptlet>();
    d.field("anim", &SpineAnimationSwitcher::anim);
}

void SpineAnimationSwitcher::onGui() {
    // The button is asked first, so it is drawn even without a figure.
    if (!Gui::button({0, 0, 100, 50}, "Switch") || !anim) return;
    auto names = anim->names();
    if (names.empty()) return;
    static Random chance{1}; // leaves the game's own alone
    // A single name would give -1; raised to 0, it still gets played.
    int last = std::max(0, int(names.size()) - 2);
    anim->set(0, names[size_t(chance.range(0, last))], true);
}

}
