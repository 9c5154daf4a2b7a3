/*
 * Clears the screen after a win: the HUD parts shrink, the blocks hop ring by ring, then the board
 * sinks. The tweens are all set up in one call and spaced by delays alone. The returned time is
 * that of the longest part, so a caller can wait for it.
 */
#include "presentation/scenarios/HopPreWinAnimation.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Tween.h"
#include "presentation/board/BoardView.h"
#include "presentation/board/BonusFlights.h"
#include "presentation/hud/GoalFlights.h"
#include "presentation/scenarios/ScalePreWinAnimation.h"

namespace game {

DESCRIBE(HopPreWinAnimation) {
    d.base<BasePreWinAnimation>();
    d.field("hopTime", &HopPreWinAnimation::hopTime);
    d.field("ringDelay", &HopPreWinAnimation::ringDelay);
    d.field("sinkTime", &HopPreWinAnimation::sinkTime);
    d.field("height", &HopPreWinAnimation::height);
}

double HopPreWinAnimation::hideIngameParts() {
    double hud = BasePreWinAnimation::hideIngameParts();
    auto grid = InGameGrid::live();
    // Without a live grid only the HUD takes time.
    if (!grid) return hud;
    auto& sector = grid->currentSector();
    double lastHop = 0;
    for (auto& position : sector.allCellPositionList()) {
        double delay = ringDelay * ScalePreWinAnimation::ringOf(position->currentSectorLocalCol,
                                                                position->currentSectorLocalRow,
                                                                sector.width(), sector.height());
        // The largest delay marks the start of the last hop, which the board waits for.
        lastHop = std::max(lastHop, delay);
        for (auto& block : position->blockStack()) {
            // A tween still running would pull the block against the hop.
            Tween::cancelAll(block->node());
            float top = block->node()->localPosition().y + height * grid->cellHeight;
            // The rise fills the first 60% of the hop and the shrinking the last 60%, so they
            // overlap: at 0.2 seconds the block rises until 0.12 and shrinks from 0.08.
            Tween::moveLocalY(block->node(), top, hopTime * 0.6).delay(delay).ease(Ease::OutQuad);
            Tween::scale(block->node(), 0, hopTime * 0.6).delay(delay + hopTime * 0.4).ease(Ease::InQuad);
        }
    }
    auto board = grid->node()->inParents<BoardView>();
    if (!board) return std::max(hud, lastHop + hopTime);
    Tween::cancelAll(board->node()); // it may still shake
    float depth = 2 * Camera::main()->size;
    // If the last ring starts at 0.1, the board starts at 0.2 and is gone at 0.45, which is
    // returned unless the HUD needs longer.
    double delay = lastHop + hopTime / 2; // the last ones are still in the air
    Tween::moveY(board->node(), board->node()->position().y - depth, sinkTime)
        .delay(delay)
        .ease(Ease::InQuad)
        .onComplete({this, [board] { clearAir(*board->node()); }});
    return std::max(hud, delay + sinkTime);
}

// Who skips the end show would see its rockets and coins stand still behind the window, which holds the game's time.
void HopPreWinAnimation::clearAir(SceneNode& board) {
    // The bonus flights hang below the board, but the goal flights are looked up in the scene.
    if (auto flights = board.inChildren<BonusFlights>()) flights->node()->setActive(false);
    if (auto flights = S::di<GoalFlights>()) flights->hide();
}

}
