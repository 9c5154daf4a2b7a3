/*
 * Turns a touched place into lines of text and shows each as a debug toast that also goes to the
 * console. describePlace only reads the place, so it can be called without the boost; onTouchUp
 * then reports the boost as used and complete.
 */
#include "level/spare/BoostCellChecker.h"

#include "core/ports/Toast.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(BoostCellChecker) { d.base<LocalBoost>(); }

std::vector<std::string> BoostCellChecker::describePlace(const CellPosition& position) {
    std::vector<std::string> lines{Text::format(
        "CellPosition | c: {0} ({1}) r: {2} ({3}) | IsLock: {4}", position.currentSectorLocalCol,
        position.globalCol, position.currentSectorLocalRow, position.globalRow, position.isLock())};
    // Empty for the first entry and "Decorated" for those after it, so the lines show which cell
    // or block lies within another.
    const char* inner = "";
    for (auto& cell : position.cells()) {
        lines.push_back(Text::format("{0}Cell | {1} | {2} | lockBit: {3} | lifeCount: {4}", inner,
                                     cell->cellModel->type, cell->cellModel->view, cell->lockBit,
                                     cell->lifeCount));
        inner = "Decorated";
    }
    if (!position.hasCell()) lines.push_back("Cell is null");
    inner = "";
    for (auto& block : position.blockStack()) {
        lines.push_back(
            Text::format("{0}Block | {1} | {2} | dynamic: {3} | falls: {4} | lifeCount: {5} | linkBit: {6}",
                         inner, block->blockModel->type, block->blockModel->view, block->dynamic(),
                         block->isCollapsing(), block->lifeCount, block->linkBit()));
        inner = "Decorated";
    }
    // A place without a cell gets just the line about the cell; a missing block is worth telling
    // only where there is ground for it.
    if (position.hasCell() && !position.block()) lines.push_back("Block is null");
    return lines;
}

void BoostCellChecker::onTouchUp(CellPosition& position) {
    constexpr float seconds = 4;
    for (auto& line : describePlace(position)) Toast::logWithConsole(line, Toast::LogLevel::Debug, seconds);
    onUsing();
    onActionComplete();
}

}
