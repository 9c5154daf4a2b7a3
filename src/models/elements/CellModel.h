// The static description of a layer of a cell, and its kinds.
#pragma once

#include "models/elements/GridObjectModel.h"

namespace game {

class CellModel : public GridObjectModel {
public:
    int lockBit = 0; // sides across which the content doesn't link: up 1, right 2, down 4, left 8; not stored
    bool equals(const BaseModel& other) const override;
    static void describe(Describe<CellModel>&);
};

class SimpleCellModel : public CellModel {
public:
    static void describe(Describe<SimpleCellModel>&);
};

class BlockCatchCellModel : public CellModel {
public:
    int targetBlock = 0; // id of the block model that it catches
    static void describe(Describe<BlockCatchCellModel>&);
};

class BlockGeneratorCellModel : public CellModel {
public:
    std::vector<int> generationRules, sectorList; // ids
    static void describe(Describe<BlockGeneratorCellModel>&);
};

class TeleportInCellModel : public CellModel {
public:
    int teleportOutColumn = 0, teleportOutRow = 0; // in the whole grid
    static void describe(Describe<TeleportInCellModel>&);
};

class TeleportOutCellModel : public CellModel {
public:
    static void describe(Describe<TeleportOutCellModel>&);
};

class PlagueGeneratorCellModel : public CellModel {
public:
    std::vector<int> staticTriggerBlocks;  // block models that are sources
    std::vector<int> dynamicTriggerBlocks; // plague blocks whose end damages the generator
    std::vector<int> plagueBlockStack;     // what is stacked on a position when the plague spreads, in order
    std::vector<int> chosenToMake() const override { return plagueBlockStack; }
    static void describe(Describe<PlagueGeneratorCellModel>&);
};

class HoneyCellModel : public CellModel {
public:
    HoneyCellModel() { makes = {"yellowBlock", "purpleBlock"}; }
    static void describe(Describe<HoneyCellModel>&);
};

class MilkCellModel : public CellModel {
public:
    static void describe(Describe<MilkCellModel>&);
};

class BearCellModel : public CellModel {
public:
    int width = 0, height = 0; // of the figure, in cells
    static void describe(Describe<BearCellModel>&);
};

class WallCellModel : public CellModel {
public:
    int shuffleLockBit = 0; // sides, as in lockBit
    static void describe(Describe<WallCellModel>&);
};

class CarpetCellModel : public CellModel {
public:
    static constexpr const char *carpetType = "carpetCell", *carpetView = "carpetCellView";
    static void describe(Describe<CarpetCellModel>&);
};

class IvyCellModel : public CellModel {
public:
    static void describe(Describe<IvyCellModel>&);
};

class ConductCellModel : public CellModel {
public:
    static void describe(Describe<ConductCellModel>&);
};

class ArisingBlockGeneratorCellModel : public CellModel {
public:
    static void describe(Describe<ArisingBlockGeneratorCellModel>&);
};

enum class GravityDir { Down, Left, Up, Right };

class GravityCellModel : public CellModel {
public:
    GravityDir gravitydir = GravityDir::Down;
    static void describe(Describe<GravityCellModel>&);
};

}
