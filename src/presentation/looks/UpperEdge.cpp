#include "presentation/looks/UpperEdge.h"

#include "level/board/InGameGrid.h"

namespace game {

Lock UpperEdge::take(int strength, Action<> giveWay) {
    if (strength_ > strength) return {};
    if (auto before = std::exchange(giveWay_, {})) before();
    strength_ = strength;
    giveWay_ = std::move(giveWay);
    return Lock([turn = ++turn_] {
        if (turn != turn_) return; // it gave way
        strength_ = 0;
        giveWay_ = {};
    });
}

Vec3 UpperEdge::place() {
    constexpr float frame = 0.16f;
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    return {board.centre().x, board.max().y + frame, 0};
}

}
