/*
 * Each frame, places its node to the left of a text, following the text's width.
 */
#include "ui/view/BesideText.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(BesideText) {
    d.base<Scriptlet>();
    d.field("text", &BesideText::text);
    d.field("gap", &BesideText::gap);
}

void BesideText::onFrame() {
    auto own = node()->get<UiRect>();
    float middle = text->node()->get<UiRect>()->anchoredPosition().x;
    // Text at 0 and 100 wide, own width 20, gap 5: x becomes -65.
    own->setAnchoredPosition(
        {middle - (text->textSize().x + own->size().x) / 2 - gap, own->anchoredPosition().y});
}

}
