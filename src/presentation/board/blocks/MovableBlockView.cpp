/*
 * Lets the picture catch up with a block that the model has already moved. The view belongs to the
 * new cell from the start; the picture is set back by the whole way and the offset shrinks to
 * nothing.
 */
#include "presentation/board/blocks/MovableBlockView.h"

#include "engine/base/Maths.h"
#include "level/blocks/obstacles/MovableBlock.h"

namespace game {

DESCRIBE(MovableBlockView) {
    d.base<BlockView>();
    d.field("_movingDuration", &MovableBlockView::movingDuration);
}

void MovableBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    if (auto walker = block.as<MovableBlock>())
        walker->moveAction.add({this, &MovableBlockView::onBlockMoving});
}

void MovableBlockView::onBlockMoving(const Ref<CellPosition>& from, const Ref<CellPosition>& to) {
    // From (2, 0) to (3, 0) this is (-1, 0): the picture starts one unit to the left and is at
    // -0.5 halfway.
    Vec2 way = from->node()->position().xy() - to->node()->position().xy();
    auto walk = [this, way](float share) {
        // The absolute value turns the sine into three small hops, each ending on the ground.
        float hop = 0.06f * std::abs(std::sin(share * 3 * pi));
        place(way * (1 - share) + Vec2(0, hop), {1, 1});
    };
    setOnTop(true);
    motion_.cancel();
    motion_ = Tween::value(node(), 0, 1, movingDuration, {this, walk}).onComplete({this, [this] {
                                                                                       setOnTop(false);
                                                                                   }});
    // Sets the picture back at once, so it cannot appear at the goal before the tween's first
    // step.
    walk(0);
}

}
