// The board of a level: all its positions, and its sectors with the one that is played now. What concerns the positions of
// the played sector is asked of currentSector().
#pragma once

#include "level/board/GridSector.h"
#include "level/board/NonGridCell.h"
#include "models/ingame/InGameModel.h"
#include "models/ingame/ModelBank.h"

namespace game {

class InGameGrid : public Scriptlet {
public:
    static constexpr int maxWidth = 55, maxHeight = 45;

    static Ref<InGameGrid> live(); // that of the present level
    // Every change of a lock, a cell or a block is told.
    static void notifyGridOfChange();
    long changes() const { return changes_; } // so many up to now
    Event<> gridChanged;

    Ref<CellPosition> cellPositionBlueprint;
    float cellWidth = 0.705f, cellHeight = 0.705f; // in the world
    std::string shuffleSoundEvent, reverseShuffleSoundEvent;

    // Steps of the build.
    void setLevel(std::shared_ptr<const InGameModel> level);
    void setCellPositions(CellPositions positions);
    void setSectors(std::vector<GridSector> sectors); // plays the first one
    void buileCompleteTrigger();
    bool isBuildComplete() const { return isBuildComplete_; }
    Event<> buildComplete;

    const InGameModel& level() const { return *level_; }
    const BlockModelBank& blockBank() const { return *blockBank_; }
    const ModelBank<CellModel>& cellBank() const { return *cellBank_; }
    const ModelBank<GenerationRulesModel>& generationRuleBank() const { return *ruleBank_; }

    // On the whole grid.
    const CellPositions& globalCellPositionList() const { return positions_; }
    Ref<CellPosition> globalGetCellPositionForced(int column, int row) const; // null where there is none
    Ref<CellPosition> globalGetCellPositionForced(IntVector2 place) const {
        return globalGetCellPositionForced(place.x, place.y);
    }
    std::vector<Ref<NonGridCell>> nonGridCells;

    const std::vector<GridSector>& sectors() const { return sectors_; }
    // There is one once it is built.
    const GridSector& currentSector() const { return sectors_.at(size_t(current_)); }
    bool hasNextSector() const { return current_ + 1 < int(sectors_.size()); }
    void activateSector(int index);
    void assignDirections() { sectors_.at(size_t(current_)).assignDirections(); } // its ground has changed
    // Once the board is at rest: the camera flies there, and the play goes on.
    void goToNextSector();
    Event<> gridSectorIsGoingToChange, gridSectorChanged;
    // While the play is in one sector the others are out of sight; between two, everything is seen.
    void expandVisibility();
    void shrinkVisibility();
    bool isInSight(int sector) const { return sector == current_ || hidden_.empty(); }
    Event<> visibilityChanged;

    bool isAllCellPositionsUnlocked() const { return locked_ == 0; } // in the played sector
    Event<> allCellPositionsUnlockedEvent;
    void onLockChanged(const CellPosition& position, bool isLocked); // the positions tell it

    // False, and nothing happens, where a position or its ground is missing, or a block to move.
    bool moveBlock(CellPosition& from, CellPosition& to, double animDuration = 0);
    bool teleportBlock(CellPosition& from, CellPosition& to, double time, Action<Ref<Block>> onPort);
    bool shuffleBlocks(CellPosition& first, CellPosition& second, double animDuration,
                       bool reverseShuffle = false);

    // Blocks that left the board and are on their way to a goal.
    void addFlyingBlock(const BlockModel& model) { ++flyingBlocks_[model.id]; }
    void removeFlyingBlock(const BlockModel& model) { --flyingBlocks_[model.id]; }
    int getFlyingCount(int id) const;

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<InGameGrid>&);

private:
    Steplet switchSector();
    void arriveInSector();

    static inline Ref<InGameGrid> live_;

    std::shared_ptr<const InGameModel> level_;
    std::shared_ptr<BlockModelBank> blockBank_;
    std::shared_ptr<ModelBank<CellModel>> cellBank_;
    std::shared_ptr<ModelBank<GenerationRulesModel>> ruleBank_;
    CellPositions positions_, hidden_;
    std::vector<CellPosition*> byPlace_;
    int globalWidth_ = 0;
    std::vector<GridSector> sectors_;
    std::map<int, int> flyingBlocks_; // by the id of their model
    Steplet switching_;
    int current_ = 0, locked_ = 0;
    long changes_ = 0;
    bool isBuildComplete_ = false;
};

}
