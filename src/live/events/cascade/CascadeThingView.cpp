/*
 * Shows the pictures that fit a thing, chosen by the names of their nodes, and its progress as
 * text.
 */
#include "live/events/cascade/CascadeThingView.h"

#include "engine/base/Type.h"

namespace game {

DESCRIBE(CascadeThingView) {
    d.base<Scriptlet>();
    d.field("pictures", &CascadeThingView::pictures);
    d.field("progressText", &CascadeThingView::progressText);
}

void CascadeThingView::show(const TargetSettings& target, int progress) {
    bool isWin = target.type != CascadeTargetTypes::el;
    std::string kind = target.type == CascadeTargetTypes::lvl ? "lvl" : "streak";
    for (auto& picture : pictures)
        picture->setActive(isWin ? picture->name == kind : target.counts(picture->name));
    // Cut at the total, so 55 of 40 reads 40/40; the sign in a level can pass more, as it adds
    // unbanked bursts.
    progressText->text = Text::format("{0}/{1}", std::min(progress, target.totalCount), target.totalCount);
}

}
