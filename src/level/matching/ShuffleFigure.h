// What blocks of one colour have to form for a match, and what a match leaves behind.
#pragma once

#include "level/generation/BlockGenerationRule.h"

namespace game {

// A shape as a picture, column by column from below: {"111", "010", "010"} is a T that lies on its side.
using BlockBitMap = std::vector<std::string>;

struct ShuffleFigureModel {
    int priority = 0;                           // the lowest one that fits counts
    int width = 0, height = 0;                  // it has a row and a column of so many
    std::vector<BlockBitMap> blockBitMaps = {}; // or one of these shapes, in place of the sizes

    BlockGenerationRule blockGenerationRule = {}; // the bonus that it makes; none: it only destroys
    BlockSetter blockSetter = {.removeOldBlocks = true, .silentDestroy = true};

    static void describe(Describe<ShuffleFigureModel>&);
};

struct ShuffleFigure {
    std::shared_ptr<const ShuffleFigureModel> figureModel;
    CellPositions cellPositions; // each once

    explicit operator bool() const { return figureModel != nullptr; }
};

}
