// Finds the matches on the board and destroys them. One that makes a bonus lets its blocks fly together first.
#pragma once

#include "level/matching/GridConnectedComponentFinder.h"
#include "level/matching/ShuffleFigureSelector.h"

namespace game {

class BlockChainDamager {
public:
    BlockChainDamager(Ref<InGameGrid> grid, std::vector<ShuffleFigureModel> figures)
        : grid_(std::move(grid)), figureSelector_(std::move(figures)), ccFinder_(*grid_) {}

    // Through either of two positions that a swap has changed.
    std::vector<ShuffleFigure> findBlockChains(const CellPosition& firstCell, const CellPosition& secondCell);
    // As if the blocks of the two had changed places.
    std::vector<ShuffleFigure> findBlockChainsOfSwap(const GridSector& sector, const CellPosition& first,
                                                     const CellPosition& second);
    // In the sector that is played.
    std::vector<ShuffleFigure> findBlockChains() { return findBlockChains(grid_->currentSector()); }
    bool checkBlockChainExistGlobal(); // in any sector

    // From the last one to the first. A bonus comes to the one of the two cells that its figure holds, else where the latest
    // block came in.
    void tryDestroyBlockChains(std::vector<ShuffleFigure> figures, Ref<CellPosition> firstCell = {},
                               Ref<CellPosition> secondCell = {});
    Event<CellPositions> onBeforeDestroyBlockChains; // for each figure

private:
    std::vector<ShuffleFigure> findBlockChains(const GridSector& sector);
    // `first` and `second`: of a swap that is only tried.
    ShuffleFigure getShuffleFigure(GridConnectedComponentFinder::Component group,
                                   const CellPosition* first = nullptr, const CellPosition* second = nullptr);
    static Ref<CellPosition> placeOfBonus(const ShuffleFigure& figure);

    Ref<InGameGrid> grid_;
    ShuffleFigureSelector figureSelector_;
    GridConnectedComponentFinder ccFinder_;
};

}
