/*
 * Flips a flag at each click and sets the scene's light to match.
 */
#include "lobby/spare/DayTimeChanger.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/light/FXController.h"

namespace game {

DESCRIBE(DayTimeChanger) {
    d.base<Scriptlet>();
    d.call("OnClick", &DayTimeChanger::onClick);
}

void DayTimeChanger::onClick() {
    // Flipped before the light is looked up, so a click without one counts too.
    isDay_ = !isDay_;
    auto light = S::di<FXController>();
    if (!light) return;
    if (isDay_)
        light->setDay(0);
    else
        light->setNight(0);
}

}
