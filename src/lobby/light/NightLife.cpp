/*
 * Shows one of two nodes by the scene's day time, at the start and after each event of the light.
 */
#include "lobby/light/NightLife.h"

#include "core/ports/IDayTime.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(NightLife) {
    d.base<Scriptlet>();
    d.field("night", &NightLife::night);
    d.field("day", &NightLife::day);
}

void NightLife::onStart() {
    if (auto time = S::di<IDayTime>())
        for (Event<>* change : {&time->dayStarted, &time->nightStarted})
            change->add({this, &NightLife::follow});
    follow();
}

void NightLife::follow() {
    auto time = S::di<IDayTime>();
    // A scene without day time counts as day, so the night's node goes off.
    bool isDay = !time || time->isDay();
    if (night) night->setActive(!isDay);
    if (day) day->setActive(isDay);
}

}
