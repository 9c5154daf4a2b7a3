#pragma once

#include "models/elements/CellModel.h"

namespace game {

// One used position of a level's grid, with what stands there.
class CellPositionModel : public StoredModel {
public:
    // Ids in the level's banks.
    std::vector<int> CellStack;  // from the outermost layer in
    std::vector<int> BlockStack; // from the innermost block out
    int Column = 0, Row = 0;
    std::vector<int> SectorIDs;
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
    int BearCol = -1, BearRow = -1, BearWidth = -1, BearHeight = -1;
    std::vector<int> AllowedRows, AllowedCols; // pairs by index

    BearCellAreaModel() = default;
    explicit BearCellAreaModel(const JSONNode& json);
    JSONClass ToJson() const;
    friend bool operator==(const BearCellAreaModel&, const BearCellAreaModel&) = default;
};

}
