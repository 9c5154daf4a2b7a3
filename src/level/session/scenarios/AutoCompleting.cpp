/*
 * Plans first and acts later: calcMagicCandyMap picks the cells and directions from the grid as it
 * stands, and setAdditionalBlocks hands that plan to setAll. That starts one setBlock after
 * another without waiting for any to finish, so previews overlap whenever previewSeconds is longer
 * than the delay. As the board may change in the meantime, setBlock looks at its cell again before
 * it replaces anything. Both steplets quit once the result is win.
 */
#include "level/session/scenarios/AutoCompleting.h"

#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusPlacer.h"

namespace game {

DESCRIBE(AutoCompleting) {
    d.base<Scriptlet>();
    d.field("previewSeconds", &AutoCompleting::previewSeconds);
    d.field("settingAdditionalBlockDelay", &AutoCompleting::settingAdditionalBlockDelay);
}

// Greedy: each round takes the free cell with the highest count in its row or column. With 7
// blocks in its row and 5 in its column a cell scores 7, more is -2, and the line is horizontal.
std::vector<AutoCompleting::Line> AutoCompleting::calcMagicCandyMap(const InGameGrid& grid,
                                                                    int blockMaxCount) {
    // How many blocks stand in the row or column of each.
    std::map<int, int> inRow, inColumn;
    for (auto& position : grid.currentSector().allCellPositionList())
        if (position->block()) ++inRow[position->globalRow], ++inColumn[position->globalCol];

    std::vector<Line> lines;
    auto free = BonusPlacer::places(grid); // in random order, which decides between equals
    while (!free.empty() && int(lines.size()) < blockMaxCount) {
        auto best = std::ranges::max_element(free, {}, [&](auto& position) {
            return std::max(inRow[position->globalRow], inColumn[position->globalCol]);
        });
        // A reference of its own, since best points into free, which erase_if rearranges below.
        Ref<CellPosition> chosen = *best;
        int more = inColumn[chosen->globalCol] - inRow[chosen->globalRow];
        bool isVertical = more ? more > 0 : Random::shared().range(0, 2) == 1;
        lines.push_back({chosen, isVertical});
        // Drops the chosen cell too, so the loop must end. Lines of different directions may still
        // cross.
        std::erase_if(free, [&](auto& other) {
            return isVertical ? other->globalCol == chosen->globalCol : other->globalRow == chosen->globalRow;
        });
    }
    return lines;
}

bool AutoCompleting::setAdditionalBlocks(const Ref<AbstractInGameCycleController>& session,
                                         int blockMaxCount) {
    auto lines = calcMagicCandyMap(*session->grid(), blockMaxCount);
    if (lines.empty()) return false;
    startSteplet(setAll(session, std::move(lines)));
    return true;
}

// Takes both by value, because the steplet runs on after setAdditionalBlocks has returned.
Steplet AutoCompleting::setAll(Ref<AbstractInGameCycleController> session, std::vector<Line> lines) {
    for (auto& line : lines) {
        if (session->currentGameResult() == GameResult::win) co_return; // the player has seen enough
        startSteplet(setBlock(session, line));
        co_yield Seconds{settingAdditionalBlockDelay};
    }
}

Steplet AutoCompleting::setBlock(Ref<AbstractInGameCycleController> session, Line line) {
    session->confirmActivityFor(previewSeconds + 0.1);
    previewStarted.raise(line.position);
    co_yield Seconds{previewSeconds};
    if (session->currentGameResult() == GameResult::win) co_return;
    // Only a plain coloured block is replaced; a bonus that has come there during the preview
    // stays.
    if (auto block = line.position->block(); block && block->blockModel->isBasicColored()) {
        const std::string& view = block->blockModel->view; // redBlock becomes redHlineBlock
        std::string colour = view.substr(0, view.size() - std::string_view("Block").size());
        BonusPlacer::place(*line.position, colour + (line.isVertical ? "VlineBlock" : "HlineBlock"));
    }
    // Also raised when nothing was placed, so a listener can end the preview; only a win leaves it
    // out.
    setAdditionalBlockEventHandler.raise(line.position);
}

}
