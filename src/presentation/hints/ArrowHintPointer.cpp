#include "presentation/hints/ArrowHintPointer.h"

#include "engine/base/Maths.h"
#include "engine/draw/Camera.h"

namespace game {

DESCRIBE(ArrowHintPointer) { d.base<HintPointer>(); }

// What stands in the strip above the board is pointed at from below.
void ArrowHintPointer::showBeside(const Rect& target) {
    constexpr float inside = 0.12f; // of its size
    Vec2 middle = Camera::main()->worldToViewport(target.centre()).xy() - Vec2(0.5f, 0.5f);
    bool isUpright = std::abs(middle.y) > std::abs(middle.x);
    Vec2 way = isUpright ? Vec2(0, middle.y > 0 ? 1.f : -1.f) : Vec2(middle.x > 0 ? 1.f : -1.f, 0);
    turnTo(way);
    showClick(target.centre() - way * target.size() * (0.5f - inside));
}

// The picture points down.
void ArrowHintPointer::turnTo(Vec2 way) {
    node()->setLocalEuler({0, 0, toDegrees(std::atan2(way.y, way.x)) + 90});
}

Steplet ArrowHintPointer::runClickAnim(Vec3 place) {
    node()->setPosition({place.x, place.y, node()->position().z});
    co_return;
}

// Lies behind the start and points along the way.
Steplet ArrowHintPointer::runDragAnim(Vec3 from, Vec3 to) {
    turnTo((to - from).xy());
    return runClickAnim(from);
}

Steplet ArrowHintPointer::runClicksAnim(std::vector<Vec3> places) {
    for (size_t next = 0;; next = (next + 1) % places.size()) {
        node()->setPosition({places[next].x, places[next].y, node()->position().z});
        co_yield Seconds{1};
    }
}

}
