/*
 * Repairs a level by validating it, taking out what each fault points at, and validating again,
 * until a round changes nothing. remove() chooses the repair by the fault's part and says whether
 * it did something. The faults carry places, ids or indexes into the level's lists, which hold for
 * the level as it was validated, so each round starts with new findings.
 */
#include "models/ingame/LevelMender.h"

#include "core/log/DebugConsole.h"
#include "models/elements/BlockKinds.h"
#include "models/ingame/InGameModelValidator.h"

namespace game {

namespace {

using Fault = InGameModelValidator::Fault;

template<class T> void eraseAt(std::vector<T>& list, int index) { list.erase(list.begin() + index); }

// A large block takes its parts along.
void removeBlock(InGameModel& level, const Fault& fault) {
    auto remove = [&](IntVector2 place, auto isGone) {
        if (auto position = level.getCellPositionByCoordinates(place.x, place.y))
            std::erase_if(position->blockStack, isGone);
    };
    remove(fault.place, [&](int id) { return id == fault.id; });
    auto large = std::dynamic_pointer_cast<CompositionBlockModel>(level.getBlockModelByID(fault.id));
    if (!large) return;
    // Columns and rows are read in pairs, as places on the board and not as distances from the
    // block. The shorter list sets the end. Of the stacks there, just the ids of this block's
    // parts go.
    for (size_t i = 0; i < std::min(large->triggerBlocksColumns.size(), large->triggerBlocksRows.size()); ++i)
        remove({large->triggerBlocksColumns[i], large->triggerBlocksRows[i]},
               [&](int id) { return std::ranges::count(large->triggerBlocks, id) > 0; });
}

void lowerGoal(InGameModel& level, const Fault& fault) {
    auto goal = level.winConditionModels[size_t(fault.index)];
    // A goal of 20 with 12 left becomes a goal of 12; with none left it goes altogether.
    if (fault.left < 1)
        eraseAt(level.winConditionModels, fault.index);
    else if (auto blocks = std::dynamic_pointer_cast<BlockWinConditionModel>(goal))
        blocks->targetBlockCount = fault.left;
    else if (auto cells = std::dynamic_pointer_cast<CellWinConditionModel>(goal))
        cells->targetCellCount = fault.left;
}

// False when nothing can be done about it.
bool remove(InGameModel& level, const Fault& fault) {
    using enum Fault::Part;
    switch (fault.part) {
    case Level:
    case Sectors:
        return false;
    case Gold:
        level.goldMultiplier =
            std::clamp(level.goldMultiplier, InGameModel::goldMultiplierMin, InGameModel::goldMultiplierMax);
        return true;
    case Goal:
        lowerGoal(level, fault);
        return true;
    case Block:
        removeBlock(level, fault);
        return true;
    case Cell:
    case Net:
        // The fault's id goes from the stacks of all positions, while the bank keeps the cell.
        for (auto& position : level.cellPositionModels) std::erase(position->cellStack, fault.id);
        return true;
    case Belt:
        eraseAt(level.conveyers, fault.index);
        return true;
    case Tunnel:
        level.tunnel = {};
        return true;
    case Event:
        eraseAt(level.events, fault.index);
        return true;
    }
    return false;
}

}

bool LevelMender::mend(InGameModel& level) {
    constexpr int most = 10; // what is taken out may leave others without sense
    for (int round = 0; round < most; ++round) {
        auto findings = InGameModelValidator::validateModel(level);
        bool isChanged = false;
        std::ranges::reverse(findings.errors); // so that what is left keeps its index
        // If events 1 and 3 are faulty, 3 is erased first and 1 is still at its index. This needs
        // errors that come by rising index.
        for (auto& fault : findings.errors)
            if (remove(level, fault)) {
                isChanged = true;
                DebugConsole::log("level " + level.name + " is played without this: " + fault.toString(),
                                  LogType::Warning);
            }
        // Nothing was touched since this validation, so its answer still holds.
        if (!isChanged) return findings.canBePlayed;
    }
    // The last round did change the level, so its findings are out of date.
    return InGameModelValidator::validateModel(level).canBePlayed;
}

}
