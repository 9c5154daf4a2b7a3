/*
 * Keeps one gesture running at a time and remembers its places, so that others can keep clear of
 * where the picture will rest.
 */
#include "presentation/hints/HintPointer.h"

#include "engine/ui/UiRect.h"

namespace game {

DESCRIBE(HintPointer) {
    d.base<Scriptlet>();
    d.field("picture", &HintPointer::picture);
}

void HintPointer::run(std::vector<Vec3> places, Steplet gesture) {
    hide();
    isShown_ = true;
    places_ = std::move(places);
    node()->setActive(true);
    gesture_ = startSteplet(std::move(gesture));
}

void HintPointer::hide() {
    stopSteplet(gesture_);
    if (!std::exchange(isShown_, false)) return;
    node()->setActive(false);
    onHide();
}

std::vector<Rect> HintPointer::covered() const {
    std::vector<Rect> areas;
    if (!isShown_) return areas;
    Rect own = picture->get<UiRect>()->rect();
    // A mirrored picture swaps its corners, hence the min and abs below.
    Vec2 one = picture->toWorld(own.min()).xy(), other = picture->toWorld(own.max()).xy();
    Vec2 low{std::min(one.x, other.x), std::min(one.y, other.y)};
    Vec2 size{std::abs(one.x - other.x), std::abs(one.y - other.y)};
    // The picture's present area is shifted to each place: with the node at x 1, a place at x 3
    // moves it by 2.
    for (Vec3 place : places_) areas.emplace_back(low + (place - node()->position()).xy(), size);
    return areas;
}

}
