/*
 * Colours a person's renderers anew when day or night starts and when the rig changes. All three
 * events lead to apply, which asks for the time of day itself.
 */
#include "lobby/spare/DayTimeMaterialChanger.h"

#include "core/ports/IDayTime.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/draw/Renderer.h"

namespace game {

DESCRIBE(DayTimeMaterialChanger) {
    d.base<Scriptlet>();
    d.field("parameterName", &DayTimeMaterialChanger::parameterName);
    d.field("dayColor", &DayTimeMaterialChanger::dayColor);
    d.field("nightColor", &DayTimeMaterialChanger::nightColor);
}

void DayTimeMaterialChanger::onStart() {
    auto day = S::di<IDayTime>();
    if (!day) return;
    listen(day->dayStarted, {this, &DayTimeMaterialChanger::apply});
    listen(day->nightStarted, {this, &DayTimeMaterialChanger::apply});
    // A new rig may bring renderers that don't have the colour yet.
    listen(node()->get<IsoAlive>()->rigChanged, {this, &DayTimeMaterialChanger::apply});
}

void DayTimeMaterialChanger::apply() {
    auto day = S::di<IDayTime>();
    if (!day) return;
    // Inactive ones are included, so that a part shown later already has the right colour.
    for (auto& renderer : node()->allInChildren<Renderer>(Inactive::Include))
        renderer->material()->setColour(parameterName, day->isDay() ? dayColor : nightColor);
}

}
