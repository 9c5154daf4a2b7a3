// Along which ways blocks fall in the played sector: gravity, walls, holes, tunnels and teleports considered.
#pragma once

#include "level/generation/BlockGeneratorCellStrategy.h"

namespace game {

class FallWays {
public:
    struct Way {
        CellPosition* from = nullptr;          // positions live as long as the grid
        CellPosition* to = nullptr;            // first; others may take from here, too
        LifeRef<BlockGeneratorCell> generator; // drops here, if nothing comes from elsewhere
        bool crossesVoid = false;              // on the way from there
        int order = 0;                         // positions up to the end
    };

    FallWays() = default;
    FallWays(const InGameGrid& grid, const BlockGeneratorCellStrategy& generation);
    bool areOf(const GridSector& sector) const; // and its ground hasn't changed since

    const Way& operator[](const CellPosition& position) const; // none outside
    // All positions where blocks may stand, those downstream first.
    const CellPositions& order() const { return order_; }
    int sectorID() const { return sectorID_; } // -1: of none

    static bool takesPart(const Ref<CellPosition>& position);
    static bool canSlide(const CellPosition& from, const CellPosition& to); // diagonally

private:
    Way& at(const CellPosition& position) { return const_cast<Way&>((*this)[position]); }
    void findFeeder(const CellPosition& position, const InGameGrid& grid,
                    const BlockGeneratorCellStrategy& generation);
    void joinEnds();
    void openCircles();

    int sectorID_ = -1, width_ = 0;
    CellPositions order_;
    std::vector<Way> ways_;   // by column and row of the sector
    std::vector<int> ground_; // that they were found on
};

}
