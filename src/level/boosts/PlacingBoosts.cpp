/*
 * Varies which blocks are put on the board and where. The generator kinds form a chain, in which
 * they override the hooks viewFor, validateCellPos and preference of
 * SetConcreteBlockGeneratorBoost and leave the throwing to it. SetConcreteBlockBoost stands apart:
 * it is a LocalBoost and replaces the block below the finger at once, with no flight.
 */
#include "level/boosts/PlacingBoosts.h"

#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusPlacer.h"

namespace game {

DESCRIBE(SetConcreteBlocksGeneratorBoost) {
    d.base<SetConcreteBlockGeneratorBoost>();
    d.field("blockViews", &SetConcreteBlocksGeneratorBoost::blockViews).tag("names", "blocks");
    d.field("takesAnyColour", &SetConcreteBlocksGeneratorBoost::takesAnyColour);
}
DESCRIBE(SetConcreteStartBlocksGeneratorBoost) { d.base<SetConcreteBlocksGeneratorBoost>(); }
DESCRIBE(SetConcreteBlockGeneratorBoostFiltered) { d.base<SetConcreteStartBlocksGeneratorBoost>(); }
DESCRIBE(SetConcreteBlockBoost) {
    d.base<LocalBoost>();
    d.field("blockView", &SetConcreteBlockBoost::blockView).tag("names", "blocks");
}

std::string SetConcreteBlocksGeneratorBoost::viewFor(int index) const {
    auto& positions = InGameGrid::live()->currentSector().allCellPositionList();
    // Compares by linkBit, so the board needs a block that shares it, not one with this very view.
    // A view without a model is never there.
    auto isThere = [&](const std::string& view) {
        auto model = InGameGrid::live()->blockBank().getModelByView(view);
        return model && std::ranges::any_of(positions, [&](auto& position) {
                   return position->block() && position->block()->blockModel->linkBit == model->linkBit;
               });
    };
    // With two views and three blocks, indices 0 and 1 take their own view and index 2 is drawn.
    // An own view that isn't on the board is replaced by a draw too.
    if (index < int(blockViews.size()) && (takesAnyColour || isThere(blockViews[size_t(index)])))
        return blockViews[size_t(index)];
    auto views = blockViews;
    if (!takesAnyColour) std::erase_if(views, [&](auto& view) { return !isThere(view); });
    return views.empty() ? "" : views[size_t(Random::shared().range(0, int(views.size())))];
}

bool SetConcreteStartBlocksGeneratorBoost::validateCellPos(const CellPosition& position) const {
    auto& level = InGameGrid::live()->level();
    // Only hints for the current step count; the places of a hint for another move stay open.
    bool isHinted = std::ranges::any_of(level.newHints, [&](auto& hint) {
        return hint.moves == session()->currentStep() &&
               (std::ranges::count(hint.visibleCellPos, IntVector2(position)) ||
                std::ranges::count(hint.unlockedCellPos, IntVector2(position)));
    });
    return !isHinted && !std::ranges::count(level.boostsNoSpawnPositions, IntVector2(position)) &&
           SetConcreteBlocksGeneratorBoost::validateCellPos(position);
}

float SetConcreteBlockGeneratorBoostFiltered::preference(const CellPosition& position, int blastRadius,
                                                         const WantedPlaces& wanted) const {
    constexpr float aboveAll = 1000;
    bool isWanted = std::ranges::any_of(InGameGrid::live()->level().spawnCellPositions, [&](auto& spawn) {
        return IntVector2(spawn.columm, spawn.row) == IntVector2(position);
    });
    // Added to the usual preference rather than replacing it, so wanted places are still ranked
    // among themselves: two with 2 and 0.25 score 1002 and 1000.25, while an unwanted one with 3
    // stays at 3. Places that validateCellPos refused never get here.
    return (isWanted ? aboveAll : 0) +
           SetConcreteStartBlocksGeneratorBoost::preference(position, blastRadius, wanted);
}

CellPositions SetConcreteBlockBoost::getTargetCellPositions(CellPosition& from) const {
    return from.block() && !from.isLock() ? CellPositions{&from} : CellPositions();
}

void SetConcreteBlockBoost::onTouchUp(CellPosition& position) {
    auto targets = getTargetCellPositions(position);
    // Both tests come before usedOn and onUsing, so a drop that can't be carried out only
    // deactivates the boost.
    if (targets.empty() || !BonusPlacer::modelOf(blockView)) return deactivate();
    usedOn.raise(targets);
    onUsing();
    BonusPlacer::place(position, blockView);
    onActionComplete();
}

}
