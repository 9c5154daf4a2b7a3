/*
 * Puts arrows half way between two neighbouring places, in two passes: first for gravity that
 * doesn't point down, then for the corners of belts. Both passes leave the drawing to one helper,
 * which turns the arrow by the step from one place to the next.
 */
#include "presentation/board/WayMarks.h"

#include "engine/assets/Assets.h"
#include "engine/base/Maths.h"
#include "engine/draw/SpriteRenderer.h"
#include "level/mechanics/ConveyerController.h"

namespace game {

namespace {

void mark(const Ref<SceneNode>& parent, Vec3 place, IntVector2 way) {
    auto arrow = SceneNode::create("Way", parent)->add<SpriteRenderer>();
    arrow->sprite = Assets::load<Sprite>("board/way");
    arrow->sortingLayer = "blocks";
    arrow->sortingOrder = 4;
    arrow->node()->setPosition(place);
    // The sprite points to the right when unturned: the step (1, 0) gives 0 degrees, (0, 1) gives
    // 90.
    arrow->node()->setLocalEuler({0, 0, toDegrees(std::atan2(float(way.y), float(way.x)))});
}

}

void WayMarks::build(const InGameGrid& grid, const Ref<SceneNode>& parent) {
    for (auto& position : grid.globalCellPositionList()) {
        if (!position->hasCell() || position->gravityDir == GravityDir::Down) continue;
        IntVector2 way = gravityToFallDir[int(position->gravityDir)];
        // There may be no position beyond the edge, and one without a cell gets no arrow either.
        auto next = grid.globalGetCellPositionForced(IntVector2(*position) + way);
        if (next && next->hasCell())
            mark(parent, (position->node()->position() + next->node()->position()) * 0.5f, way);
    }
    auto conveyer = grid.node()->get<ConveyerController>();
    for (auto& belt : conveyer ? conveyer->belts() : std::vector<CellPositions>())
        for (size_t i = 0; i < belt.size(); ++i) {
            // A belt is a ring: after the last place comes the first, and before the first the
            // last.
            auto& next = belt[(i + 1) % belt.size()];
            IntVector2 from = IntVector2(*belt[i]) - IntVector2(*belt[(i + belt.size() - 1) % belt.size()]);
            IntVector2 to = IntVector2(*next) - IntVector2(*belt[i]);
            // An arrow stands just behind a corner. On the ring (0,0), (1,0), (1,1), (0,1) the
            // step into (1,0) is (1,0) and the step out is (0,1), so one pointing up goes between
            // (1,0) and (1,1).
            if (from != to) mark(parent, (belt[i]->node()->position() + next->node()->position()) * 0.5f, to);
        }
}

}
