// Finds the groups of blocks that match each other: connected along rows and columns, through common colours, where the
// ground lets them. Works on a snapshot of a sector that is taken anew when the board has changed; a search allocates
// nothing.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class GridConnectedComponentFinder {
public:
    static constexpr int minBlocksInConnectedComponent = 3; // smaller ones are none
    using Component = std::span<CellPosition* const>;       // until the next search

    explicit GridConnectedComponentFinder(const InGameGrid& grid) : grid_(grid) {}

    // Of this position; with `partner` as if the blocks of the two had changed places.
    Component getBlockConnectedComponent(const GridSector& sector, const CellPosition& position,
                                         const CellPosition* partner = nullptr);
    // Column by column.
    std::vector<Component> getAllBlockConnectedComponents(const GridSector& sector);

private:
    // Positions by column and row, with a rim of empty ones so that no search leaves the sector.
    struct Slot {
        CellPosition* position = nullptr;
        int linkBits = 0; // 0: nothing to match
        int lockBits = 0;
        long visit = 0; // the last search that came here
    };

    void tryGetSectorState(const GridSector& sector);
    Slot& slotOf(const CellPosition& position);
    void search(Slot& start); // adds to found_

    const InGameGrid& grid_;
    const GridSector* lastSector_ = nullptr;
    long lastChanges_ = -1, visit_ = 0;
    int stride_ = 0;
    std::vector<Slot> slots_;
    std::vector<CellPosition*> found_;
    std::vector<Slot*> stack_;
};

}
