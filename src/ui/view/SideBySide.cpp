/*
 * Measures the whole row first and then places each part by its middle. It does so late in every
 * frame, so changed texts and hidden parts need no call.
 */
#include "ui/view/SideBySide.h"

#include "engine/ui/Label.h"

namespace game {

DESCRIBE(SideBySide) {
    d.base<Scriptlet>();
    d.field("row", &SideBySide::row);
    d.field("gap", &SideBySide::gap);
}

void SideBySide::onLateFrame() {
    // Starting at -gap takes back the one gap too many. Widths 100 and 40 with gap 8 make 148,
    // with middles at -24 and 54.
    float width = -gap;
    for (auto& part : row)
        if (part->node()->isActive()) width += widthOf(*part) + gap;
    float left = -width / 2;
    for (auto& part : row) {
        if (!part->node()->isActive()) continue;
        float own = widthOf(*part);
        part->setAnchoredPosition({left + own / 2, part->anchoredPosition().y});
        left += own + gap;
    }
}

float SideBySide::widthOf(const UiRect& part) {
    auto label = part.node()->get<Label>();
    return label ? label->textSize().x : part.size().x;
}

}
