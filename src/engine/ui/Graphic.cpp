/*
 * Draws a graphic in its own colour times a second, fading colour that buttons and the like set
 * from outside. Fade keeps only its ends and its start, so nothing runs per frame: now() works out
 * the share when draw() asks.
 */
#include "engine/ui/Graphic.h"

#include "engine/draw/Brush.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"

namespace engine {

DESCRIBE(Graphic) {
    d.base<Scriptlet>();
    d.field("colour", &Graphic::colour);
    d.field("material", &Graphic::material);
    d.field("takesTouches", &Graphic::takesTouches);
}

bool Graphic::fits(const SceneNode& node) const { return !node.get<Graphic>(); }

Colour Graphic::Fade::now() const {
    double clock = realTime ? Time::unscaled() : Time::now();
    // Without a duration the share is 1, so the target shows at once.
    float share = seconds > 0 ? float(std::clamp((clock - start) / seconds, 0.0, 1.0)) : 1;
    return lerp(from, to, share);
}

void Graphic::fade(float alpha, double seconds, bool realTime) {
    fadeColour(fade_.to.withAlpha(alpha), seconds, realTime);
}

void Graphic::fadeColour(const Colour& to, double seconds, bool realTime) {
    // The old fade is read before it is replaced, so a fade that is broken off goes on from the
    // colour it had reached.
    fade_ = {fade_.now(), to, realTime ? Time::unscaled() : Time::now(), seconds, realTime};
}

Rect Graphic::rect() const {
    if (auto area = node()->get<UiRect>()) return area->rect();
    Vec2 size = ownSize();
    return {-size / 2, size};
}

void Graphic::draw(Brush& brush) {
    brush.use(material);
    Colour shown = colour * fade_.now();
    if (shown.a > 0) paint(brush, shown);
}

}
