/*
 * Maps a touch to a value and the value to anchors. Pointer events go through follow to setValue,
 * which raises onChange only if the stored value differs; setSilently does the limiting, rounding
 * and showing for both ways. The ends may be given in either order.
 */
#include "engine/ui/Slider.h"

#include "engine/draw/Camera.h"
#include "engine/ui/UiRect.h"

namespace engine {

DESCRIBE(Slider) {
    d.base<Selectable>();
    d.field("min", &Slider::min);
    d.field("max", &Slider::max);
    d.field("whole", &Slider::whole);
    d.field("fill", &Slider::fill);
    d.field("handle", &Slider::handle);
    d.field("value", &Slider::value_);
}

void Slider::setSilently(float value) {
    value = std::clamp(value, std::min(min, max), std::max(min, max));
    value_ = whole ? std::round(value) : value;
    show();
}

void Slider::setValue(float value) {
    float before = value_;
    setSilently(value);
    if (before != value_) onChange.raise(value_);
}

// Brings a value set through the field within the ends and places the graphics, without an event.
void Slider::onStart() { setSilently(value_); }

void Slider::show() {
    float share = max == min ? 0 : (value_ - min) / (max - min);
    if (auto area = fill ? fill->node()->get<UiRect>() : nullptr)
        area->setAnchorMax({share, area->anchorMax().y});
    // Both anchors move together, so the handle keeps its width, while the fill has only its right
    // one moved.
    if (auto area = handle ? handle->node()->get<UiRect>() : nullptr) {
        area->setAnchorMin({share, area->anchorMin().y});
        area->setAnchorMax({share, area->anchorMax().y});
    }
}

void Slider::onDown(const PointerEvent& event) {
    Selectable::onDown(event);
    follow(event);
}
void Slider::onDrag(const PointerEvent& event) { follow(event); }

void Slider::follow(const PointerEvent& event) {
    auto area = node()->get<UiRect>();
    if (!isUsable() || !area || !event.camera) return;
    Vec2 point = node()->toLocal(event.camera->ray(event.position).atZ(node()->position().z)).xy();
    Rect rect = area->rect();
    // With ends 0 and 10 and a width of 200, a touch 50 from the left gives 2.5, or 3 if whole.
    if (rect.width > 0) setValue(min + (max - min) * std::clamp((point.x - rect.x) / rect.width, 0.f, 1.f));
}

}
