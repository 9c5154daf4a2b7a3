/*
 * Late in each frame compares the text's width with the line's, and follows only differences above
 * 1.
 */
#include "ui/view/Underline.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(Underline) {
    d.base<Scriptlet>();
    d.field("label", &Underline::label);
}

void Underline::onLateFrame() {
    auto line = node()->get<UiRect>();
    if (float width = label->textSize().x; std::abs(width - line->sizeDelta().x) > 1)
        line->setSizeDelta({width, line->sizeDelta().y});
}

}
