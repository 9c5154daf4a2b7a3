// Makes the positions, cells and blocks of a level: those that the level names, and colours by lot where it leaves the
// choice. No match is ready at the start, and every sector has a swap; if ten fills don't do, the last one stays.
#pragma once

#include "level/generation/BlockGeneratorCellStrategy.h"
#include "level/session/build/BearCellAllocator.h"

namespace game {

class GridBuilder {
public:
    static constexpr int maximalRandomFillTries = 10;

    GridBuilder(InGameGrid& grid, const BlockGeneratorCellStrategy& generation)
        : grid_(grid), generation_(generation) {}

    void build();

private:
    void createPositions();
    void createSectors();
    void createCells();
    void createBear(std::shared_ptr<BearCellModel> model, CellPosition& place);
    void mirrorWalls();
    Ref<Block> createBlock(int id) const;
    void fillGeneratorQueues();
    void drawGroups();
    void fillSector();
    bool isGood() const;
    void fill(const CellPositionModel& model, CellPosition& position);
    int drawColour(const CellPosition& position) const; // 0: none fits
    std::vector<int> coloursFor(const CellPosition& position) const;
    bool makesLine(const CellPosition& position, int linkBit) const;
    bool isNearSame(const CellPosition& position, int linkBit) const;

    InGameGrid& grid_;
    const BlockGeneratorCellStrategy& generation_;
    std::optional<std::vector<BearCellAllocator::Allocation>> bearPlaces_; // by area
    std::map<IntVector2, int> groupBlocks_; // what was drawn for the random groups, by place
};

}
