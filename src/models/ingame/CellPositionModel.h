// One used position of a level's grid, with what stands there.
#pragma once

#include "models/elements/CellModel.h"

namespace game {

class CellPositionModel : public StoredModel {
public:
    // Ids in the level's banks.
    std::vector<int> cellStack;  // from the outermost layer in
    std::vector<int> blockStack; // from the innermost block out
    int column = 0, row = 0;
    std::vector<int> sectorIDs;
    GravityDir gravityDir = GravityDir::Down;
    static void describe(Describe<CellPositionModel>&);
};

// A position offered to boosts that place blocks.
struct SpawnCellPositionModel {
    int columm = 0, row = 0;
    friend bool operator==(const SpawnCellPositionModel&, const SpawnCellPositionModel&) = default;
};

// The positions that the bear under one bear cell may cover.
struct BearCellAreaModel {
    int bearCol = -1, bearRow = -1, bearWidth = -1, bearHeight = -1;
    std::vector<int> allowedRows, allowedCols; // pairs by index

    BearCellAreaModel() = default;
    explicit BearCellAreaModel(const JSONNode& json);
    JSONClass toJson() const;
    friend bool operator==(const BearCellAreaModel&, const BearCellAreaModel&) = default;
};

}
