/*
 * Shows a short text in a bubble near a thing, clear of the areas named as taken. show() measures
 * the text, lets FreePlace choose the spot and sets end_; onFrame() closes the bubble at that time
 * or at the next touch.
 */
#include "presentation/hints/Tip.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "presentation/hints/FreePlace.h"

namespace game {

DESCRIBE(Tip) {
    d.base<Scriptlet>();
    d.field("bubble", &Tip::bubble);
    d.field("words", &Tip::words);
    d.field("stay", &Tip::stay);
}

void Tip::onCreate() {
    SceneComponentProvider::registerComponent<Tip>(this);
    bubble->node()->setActive(false);
}

Rect Tip::inUnits(const Rect& inWorld) const {
    // Added on each side, so an area 100 units wide counts as 116.
    constexpr float gap = 8;
    Vec2 low = node()->toLocal({inWorld.x, inWorld.y, 0}).xy() - Vec2(gap, gap);
    Vec2 high = node()->toLocal({inWorld.max().x, inWorld.max().y, 0}).xy() + Vec2(gap, gap);
    return {low, high - low};
}

void Tip::show(const std::string& text, const Rect& thing, const std::vector<Rect>& taken) {
    constexpr float widest = 420, edge = 10;
    constexpr Vec2 frame{64, 44};
    bubble->node()->setActive(true);
    words->text = text;
    // Set to the widest before measuring, so that the text wraps at that width. A text of 300 by
    // 40 then gives a bubble of 366 by 86.
    bubble->setSizeDelta({widest, widest});
    Vec2 size = words->textSize() + frame + Vec2(2, 2);
    std::vector<Rect> areas{inUnits(thing)};
    for (auto& area : taken) areas.push_back(inUnits(area));
    Rect room = node()->get<UiRect>()->rect();
    room = {room.min() + Vec2(edge, edge), room.size() - Vec2(2 * edge, 2 * edge)};
    bubble->setSizeDelta(size);
    bubble->setAnchoredPosition(FreePlace::find(room, size, areas, areas[0]).middle);
    Tween::scale(bubble->node(), 1, 0.2).from(0.6f).ease(Ease::OutBack).realTime();
    end_ = Time::unscaled() + stay;
}

void Tip::onFrame() {
    // An end_ of 0 means that nothing is shown.
    if (!end_ || (Time::unscaled() < end_ && !Input::wentDown())) return;
    end_ = 0;
    bubble->node()->setActive(false);
}

}
