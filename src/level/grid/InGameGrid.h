// The board of a level: all its positions, its sectors with the one that is played, and what stands on them.
//
// Places are columns and rows of the whole grid, rows grow upwards. Queries see the active sector.
#pragma once

#include "level/blocks/BlockFactoryController.h"
#include "level/grid/BlockGeneratorCell.h"
#include "level/grid/GridSector.h"
#include "models/ingame/InGameModel.h"
#include "models/ingame/ModelBank.h"

namespace game {

class InGameGrid : public Scriptlet {
public:
    float cellWidth = 0.705f, cellHeight = 0.705f; // in the world

    static Ref<InGameGrid> Live(); // that of the present level
    static void NotifyGridOfChange();
    long Changes() const { return changes_; } // grows with every change of the board

    // Positions, cells and sectors; GridBuilder adds the blocks.
    void SetLevel(std::shared_ptr<const InGameModel> level);
    const InGameModel& Level() const { return *level_; }
    const BlockModelBank& BlockBank() const { return *blockBank_; }

    const std::vector<Ref<CellPosition>>& globalCellPositionList() const { return positions_; }
    CellPosition* GlobalGetCellPositionForced(IntVector2 place) const; // null outside
    const std::vector<GridSector>& Sectors() const { return sectors_; }
    const GridSector& currentSector() const { return sectors_[size_t(current_)]; }
    bool HasNextSector() const { return current_ + 1 < int(sectors_.size()); }
    void ActivateSector(int index);
    void ActivateNextSector(); // and tells of it
    const std::vector<Ref<BlockGeneratorCell>>& Generators() const { return generators_; }

    BlockFactoryController& Blocks() { return *blocks_; }
    LifeRef<Block> createBlock(int modelId, Ref<SceneNode> parent); // null: there is no such model

    bool isAllCellPositionsUnlocked() const;
    // A square without its far corners, or only its ring. Positions with a cell.
    std::vector<Ref<CellPosition>> GetCellPositionInRadius(const CellPosition& start, int radius) const;
    std::vector<Ref<CellPosition>> GetCellPositionInRadiusFixed(const CellPosition& start, int radius) const;

    Event<Ref<Cell>> CellCreated, CellDestroyed;
    Event<> BuildComplete, GridSectorChanged;

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<InGameGrid>&);

private:
    void createPositions();
    void createSectors();
    void createCells();
    void addCell(CellPosition& position, const std::shared_ptr<CellModel>& model);
    void mirrorWalls();
    void linkFalls();
    CellPosition* feederOf(const CellPosition& position) const;

    static inline InGameGrid* live_ = nullptr;

    std::shared_ptr<const InGameModel> level_;
    std::shared_ptr<BlockModelBank> blockBank_;
    std::unique_ptr<BlockFactoryController> blocks_;
    std::vector<Ref<CellPosition>> positions_;
    std::vector<CellPosition*> byPlace_;
    std::vector<GridSector> sectors_;
    std::vector<Ref<BlockGeneratorCell>> generators_;
    int current_ = 0;
    long changes_ = 0;
};

// Steps along gravity, by its direction.
inline constexpr IntVector2 gravityToFallDir[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};
inline constexpr IntVector2 gravityToSearchDir[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};

}
