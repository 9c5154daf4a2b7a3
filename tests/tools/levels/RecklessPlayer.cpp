/*
 * On a frame when the session awaits the player and fewer than moves_ steps are done, one random
 * number decides whether to meddle and how. While the board is at work the one thing tried is
 * another swap; at rest it is a pair of bonuses or a tool, and otherwise the move is left to
 * whoever else plays. The three acts pick their cells through places and oneOf and give up when
 * nothing fits. init must have run before, and until then onFrame does nothing.
 */
#include "tests/tools/levels/RecklessPlayer.h"

#include "engine/assets/Assets.h"
#include "level/blocks/bonus/BonusPlacer.h"
#include "level/boosts/BoostSwapper.h"
#include "level/boosts/LocalBoost.h"

namespace game {

DESCRIBE(RecklessPlayer) { d.base<Scriptlet>(); }

void RecklessPlayer::init(Ref<FMInGameCycleController> session, uint64_t seed, int moves) {
    session_ = std::move(session);
    random_ = Random(seed);
    moves_ = moves;
    boosts_ = instantiate(Assets::load<SceneNode>("Boosts"), session_->node())->get<BoostSwitcher>();
}

void RecklessPlayer::onFrame() {
    if (!session_ || !session_->isUserInterventionAwaiting() || session_->currentStep() >= moves_) return;
    bool isAtRest = !session_->isSomethingHappening() && !session_->canSomethingHappen();
    int act = random_.range(0, 10);
    // act runs from 0 to 9, as range leaves out its upper end: one frame in ten swaps while things
    // move. At rest 0 to 2 join bonuses, 3 takes a tool, and 4 to 9 do nothing.
    if (!isAtRest)
        act ? void() : swapAnything();
    else if (act < 3)
        joinBonuses();
    else if (act == 3)
        takeTool();
}

CellPositions RecklessPlayer::places(const std::function<bool(CellPosition&)>& isFit) const {
    auto found = session_->grid()->currentSector().unlockedCellPositionList();
    // Places without a block go first, so isFit may use block() unchecked.
    std::erase_if(found, [&](auto& place) { return !place->block() || !isFit(*place); });
    return found;
}

Ref<CellPosition> RecklessPlayer::oneOf(const CellPositions& places) {
    return places.empty() ? nullptr : places[size_t(random_.range(0, int(places.size())))];
}

// Where two plain blocks stand. One pair more lies ready for when the first is at work.
void RecklessPlayer::joinBonuses() {
    static const std::vector<std::string> bonuses{"multicolorBlock", "fireworkBlockView", "bigBombBlockView",
                                                  "tntBombBlockView", "bigTntBombBlockView"};
    auto isPlain = [](CellPosition& place) {
        return place.block()->blockModel->isBasicColored() && !place.block()->decoratedBlock();
    };
    Ref<CellPosition> pair[2];
    for (int pairs = 0; pairs < 2; ++pairs) {
        pair[0] = oneOf(places(isPlain));
        if (!pair[0]) return;
        pair[1] = oneOf(places([&](CellPosition& place) {
            return isPlain(place) && place.isOrthogonalNeighbourOf(*pair[0]) && place.willShuffle(*pair[0]);
        }));
        if (!pair[1]) continue;
        for (auto& place : pair)
            BonusPlacer::place(*place, bonuses[size_t(random_.range(0, int(bonuses.size())))]);
    }
    // pair holds what the last round found, so the second pair is swapped and the first stays
    // lying. Without a neighbour in that round pair[1] is null and nothing is swapped.
    if (pair[1]) session_->swap(pair[0], pair[1]);
}

void RecklessPlayer::takeTool() {
    static const std::vector<std::string> tools{"boostHammer", "boostSwapElements", "boostCross"};
    auto tool = boosts_->boostFor(tools[size_t(random_.range(0, int(tools.size())))]).as<LocalBoost>();
    auto place = oneOf(places([&](CellPosition& one) { return !tool->getTargetCellPositions(one).empty(); }));
    // The place is found before the tool is activated, so that no tool is left active with nowhere
    // to use it.
    if (!place || !boosts_->activateBoost(tool)) return;
    auto targets = tool->getTargetCellPositions(*place);
    auto touch = [&](const Ref<CellPosition>& one) {
        one->onTouchEnter();
        session_->gridInputController()->pointerReleased.raise(one);
    };
    touch(place);
    if (tool.as<BoostSwapper>()) touch(targets[size_t(random_.range(1, int(targets.size())))]);
}

// Rather a bonus than a plain block.
void RecklessPlayer::swapAnything() {
    auto first = oneOf(places([](CellPosition& place) { return place.block()->isDoubleTapDamaged; }));
    // One time in three a bonus is passed over for any block at all.
    if (!first || !random_.range(0, 3)) first = oneOf(places([](CellPosition&) { return true; }));
    if (!first) return;
    auto second = oneOf(places([&](CellPosition& place) { return place.isOrthogonalNeighbourOf(*first); }));
    if (second) session_->swap(first, second);
}

}
