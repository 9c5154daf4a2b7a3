/*
 * Picks its sprite by the number of moves the block gives and, when the block sends them, lets
 * that sprite fly to the move counter.
 */
#include "presentation/board/blocks/MovesChangeBlockView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/obstacles/MovesChangeBlock.h"
#include "presentation/hud/GoalFlights.h"

namespace game {

DESCRIBE(MovesChangeBlockView) { d.base<BlockView>(); }

void MovesChangeBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    auto hourglass = block.as<MovesChangeBlock>();
    showLives(hourglass->movesChange());
    hourglass->sent.add({this, &MovesChangeBlockView::send});
}

void MovesChangeBlockView::send() {
    auto flights = S::di<GoalFlights>();
    if (!flights) return;
    // Holds copies of the place and the sprite and runs on the node of flights, so it does not
    // need this view when the pause is over.
    auto start = [flights, from = node()->position(), sprite = picture()->sprite] {
        flights->flyToMoves(from, sprite, MovesChangeBlock::flight);
    };
    Tween::call(flights->node(), MovesChangeBlock::pauseBeforeFly, start);
}

}
