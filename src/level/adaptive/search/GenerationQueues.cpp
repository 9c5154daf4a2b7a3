/*
 * Keeps the planned drops of all generators in one list and picks those of a place by its cell
 * number. Each reader walks the whole list, so the drops of a place come out in the order in which
 * they were added.
 */
#include "level/adaptive/search/GenerationQueues.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace game::simulation {

bool GenerationQueues::add(int row, int column, int block, int decorator) {
    if (!onBoard(row, column)) {
        engine::Log::error(engine::Text::format("first = [{0},{1}], but try access to [{2},{3}]", numRows,
                                                numCols, row, column));
        return false;
    }
    // The limit is for all places together; a refused drop leaves the list as it was.
    if (items_.size() >= maxGenerate) {
        engine::Log::error(
            engine::Text::format("items.Length({0}) <= lastItem({1})", maxGenerate, items_.size()));
        return false;
    }
    items_.push_back({row * numCols + column, block, decorator});
    return true;
}

std::vector<int> GenerationQueues::at(int row, int column, int Item::*value) const {
    std::vector<int> values;
    for (auto& item : items_)
        if (item.cell == row * numCols + column) values.push_back(item.*value);
    return values;
}

int GenerationQueues::getAmount(int row, int column) const {
    return int(std::ranges::count(items_, row * numCols + column, &Item::cell));
}

std::vector<int> GenerationQueues::getGeneratedBlocks(int row, int column) const {
    return at(row, column, &Item::block);
}

std::vector<int> GenerationQueues::getGeneratedDecorators(int row, int column) const {
    return at(row, column, &Item::decorator);
}

}
