/*
 * Keeps one holder of the upper edge, by strength, and works out where its message goes and how
 * far it has to shrink.
 */
#include "presentation/looks/UpperEdge.h"

#include "engine/draw/Camera.h"
#include "level/board/InGameGrid.h"

namespace game {

Lock UpperEdge::take(int strength, Action<> giveWay) {
    if (strength_ > strength) return {};
    // Equal strength takes over, too. The old holder is told before the turn moves on, so a lock
    // that it drops meanwhile clears only its own state.
    if (auto before = std::exchange(giveWay_, {})) before();
    strength_ = strength;
    giveWay_ = std::move(giveWay);
    return Lock([turn = ++turn_] {
        if (turn != turn_) return; // it gave way
        strength_ = 0;
        giveWay_ = {};
    });
}

namespace {

// As high as the gap between a slot's edge and its block.
constexpr float gap = 0.06f;

}

Vec3 UpperEdge::place(float height) {
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    return {board.centre().x, board.max().y - gap + height * sizeOf(height) / 2, 0};
}

float UpperEdge::sizeOf(float height) {
    auto camera = Camera::main();
    if (!camera) return 1;
    float top = camera->node()->position().y + camera->size;
    float room = top - InGameGrid::live()->currentSector().sectorRect().max().y + gap;
    // Room of 0.9 for a height of 1.2 gives a size of 0.75; it never goes below half.
    return std::clamp(room / height, 0.5f, 1.f);
}

}
