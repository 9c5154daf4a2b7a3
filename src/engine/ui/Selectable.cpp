/*
 * Turns pointer events into a state, and the state into colours and a change of scale. The events
 * only note a press or call use; onFrame picks the state, fades the graphics when it changes, and
 * then lets sink follow it. The order matters, as sink reads the state that was just stored.
 */
#include "engine/ui/Selectable.h"

#include "engine/base/Maths.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Ui.h"

namespace engine {

DESCRIBE(Selectable) {
    d.base<Scriptlet>().implements<IPointer>();
    d.field("interactable", &Selectable::interactable);
    d.field("target", &Selectable::target);
    d.field("others", &Selectable::others);
    d.field("colours", &Selectable::colours);
    d.field("sinks", &Selectable::sinks);
}
DESCRIBE(Selectable::Colours) {
    d.field("normal", &Colours::normal);
    d.field("hover", &Colours::hover);
    d.field("pressed", &Colours::pressed);
    d.field("selected", &Colours::selected);
    d.field("disabled", &Colours::disabled);
    d.field("fadeTime", &Colours::fadeTime);
}

bool Selectable::isUsable() const { return interactable && isActive() && CanvasGroup::allowsUse(*node()); }

void Selectable::onDown(const PointerEvent&) { isPressed_ = isUsable(); }
void Selectable::onUp(const PointerEvent&) { isPressed_ = false; }

void Selectable::onClick(const PointerEvent&) {
    if (isUsable()) use();
}

void Selectable::onFrame() {
    // The first that holds wins, so a widget that goes out of use while pressed shows as disabled
    // at once.
    State now = !isUsable()                ? State::Disabled
                : isPressed_               ? State::Pressed
                : Ui::selected() == node() ? State::Selected
                                           : State::Normal;
    if (std::exchange(state_, now) != now) onStateChange(now);
    sink(Time::unscaledDelta());
}

void Selectable::onStateChange(State state) {
    // In the order of State, whose value is the index.
    const Colour* shown[] = {&colours.normal, &colours.hover, &colours.pressed, &colours.selected,
                             &colours.disabled};
    auto fade = [&](const Ref<Graphic>& graphic) {
        if (graphic) graphic->fadeColour(*shown[int(state)], colours.fadeTime, true);
    };
    fade(target ? target : node()->get<Graphic>());
    std::ranges::for_each(others, fade);
}

// Down in 0.05 s, back with a little spring.
void Selectable::sink(double dt) {
    constexpr float pressedScale = 0.94f, overshoot = 0.04f, secondsDown = 0.05f, secondsUp = 0.12f;
    float wanted = sinks && state_ == State::Pressed ? 1 : 0;
    if (depth_ == wanted) return;
    // Taken only when fully up: a press during the way back would otherwise take a reduced scale
    // for the full one.
    if (depth_ == 0) fullScale_ = node()->localScale();
    float step = float(dt) / (wanted ? secondsDown : secondsUp);
    depth_ = wanted ? std::min(depth_ + step, 1.f) : std::max(depth_ - step, 0.f);
    // Zero at both ends of the way, so it stops exactly at the full scale. Near the end it
    // outweighs the sinking: at depth 0.2 the factor is 1 - 0.012 + 0.019, a little above 1.
    float spring = wanted ? 0 : overshoot * std::sin(depth_ * pi) * (1 - depth_);
    node()->setLocalScale(fullScale_ * (1 - (1 - pressedScale) * depth_ + spring));
}

void Selectable::onDisable() {
    isPressed_ = false;
    if (std::exchange(depth_, 0.f) > 0) node()->setLocalScale(fullScale_);
}

}
