/*
 * Moves a widget from just outside its canvas to its own place. play measures where the widget
 * lies on the canvas, wayOut turns that into a shift, and each step applies what is left of the
 * shift.
 */
#include "dialogue/spare/SlideEffect.h"

#include "dialogue/lines/DialogueTime.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE_ENUM(SlideEffect::SlideDirection, FromBottom, FromTop, FromLeft, FromRight);

DESCRIBE(SlideEffect) {
    d.base<GUIEffect>();
    d.field("direction", &SlideEffect::direction);
    d.field("duration", &SlideEffect::duration);
}

Vec2 SlideEffect::wayOut(SlideDirection direction, const Rect& area, Vec2 screen) {
    switch (direction) {
    case SlideDirection::FromBottom:
        // The top edge has to sink to 0: a widget from 100 to 150 moves by -150.
        return {0, -area.max().y};
    case SlideDirection::FromTop:
        return {0, screen.y - area.y};
    case SlideDirection::FromLeft:
        return {-area.max().x, 0};
    case SlideDirection::FromRight:
        break;
    }
    // The left edge goes to the right border: at 300 on a screen of 800 the way is 500.
    return {screen.x - area.x, 0};
}

Steplet SlideEffect::play() {
    auto widget = node()->get<UiRect>();
    auto canvas = node()->inParents<Canvas>();
    auto sheet = canvas ? canvas->node()->get<UiRect>() : nullptr;
    if (!widget || !sheet) co_return;
    Vec2 home = widget->anchoredPosition(), size = sheet->size();
    // Half the size moves the origin from the canvas's middle to its lower left corner, from which
    // wayOut measures.
    Vec2 corner = canvas->node()->toLocal(node()->position()).xy() + widget->rect().min() + size / 2;
    Vec2 way = wayOut(direction, {corner, widget->size()}, size);
    // A duration of 0 skips the loop, so nothing is divided by it.
    for (double start = DialogueTime::time(), passed = 0; passed < duration;
         passed = DialogueTime::time() - start) {
        widget->setAnchoredPosition(home + way * float(1 - passed / duration));
        co_yield nullptr;
    }
    // The last step in the loop still falls short of the whole way, so the exact place is set
    // here.
    widget->setAnchoredPosition(home);
}

}
