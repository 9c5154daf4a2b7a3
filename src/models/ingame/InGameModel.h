// One playable board: its grid with what stands on it, the banks of the models that it refers to, goals, budgets, rules
// and hints. References within it are ids, never places in a list.
#pragma once

#include "models/elements/BlockModel.h"
#include "models/ingame/CellPositionModel.h"
#include "models/ingame/GenerationQueuesModel.h"
#include "models/ingame/GenerationRulesModel.h"
#include "models/ingame/InGameArisingModel.h"
#include "models/ingame/InGameConveyerModel.h"
#include "models/ingame/InGameEventModel.h"
#include "models/ingame/InGameHintModel.h"
#include "models/ingame/InGameResourceModel.h"
#include "models/ingame/InGameTunnelModel.h"
#include "models/ingame/WinConditionModel.h"

namespace game {

class InGameModel : public StoredModel {
public:
    template<class T> using List = std::vector<std::shared_ptr<T>>;

    static constexpr int attemptsMin = 1, attemptsMax = 30;
    static constexpr int goldMultiplierMin = 0, goldMultiplierMax = 10;
    static constexpr int gridWidthMin = 1, gridWidthMax = 55, gridHeightMin = 1, gridHeightMax = 45;

    std::string name;
    std::string apiVersion = "2.0";
    int gridWidth = 0, gridHeight = 0;
    int attempts = 1; // how many a player is expected to need
    int goldMultiplier = 1;
    int accumulatableBoostAmount = 0; // 0: the boost's circle works it out
    bool isAdaptivityEnabled = false;
    int maxSameInColumn = 0;
    bool limitTargetGeneration = false;
    bool disableFlyThroughHoles = false;
    int sectorTransitionThreshold = 0;
    bool nightModeOn = false;
    int windAnimation = 0;

    List<CellPositionModel> cellPositionModels;
    List<CellModel> cellBank;
    List<BlockModel> blockBank;
    List<InGameResourceModel> gameResourceModels;
    List<WinConditionModel> winConditionModels;
    List<GenerationRulesModel> generationRulesModels;
    std::vector<InGameHintModel> hints;
    std::vector<InGameHintNewModel> newHints;
    std::vector<InGameEventModel> events;
    List<InGameConveyerModel> conveyers;
    InGameTunnelModel tunnel;
    GenerationQueuesModel queues;
    std::shared_ptr<InGameArisingModel> arisingModel; // may be absent
    std::vector<BearCellAreaModel> bearAreas;
    std::vector<SpawnCellPositionModel> spawnCellPositions;
    std::vector<IntVector2> reshuffleIgnoredPositions; // left out when the board is mixed
    std::vector<IntVector2> matchBlockingPositions;    // whose first block must not match its neighbours
    std::vector<IntVector2> boostsNoSpawnPositions;    // where start boosts place nothing
    std::vector<IntVector2> voidCells;
    std::map<int, std::vector<IntVector2>> randomBlockPositions; // by group
    // By group: ids of which one is drawn for all its positions.
    std::map<int, std::vector<int>> randomBlockSettings;
    int adaptivityVersion = 0;
    int seasonId = 0; // stored beside the level, not in it

    int difficultLevel() const { return attempts >= 10 ? 7 : attempts >= 5 ? 5 : 1; }
    bool isTimed() const;

    // The first that fits, or null.
    template<class T> static std::shared_ptr<T> byId(const List<T>& list, int id) {
        auto found = std::ranges::find(list, id, &BaseModel::id);
        return found == list.end() ? nullptr : *found;
    }
    std::shared_ptr<BlockModel> getBlockModelByID(int id) const { return byId(blockBank, id); }
    std::shared_ptr<BlockModel> getBlockModel(std::string_view view, int lifeCount = -1) const; // -1: any
    std::shared_ptr<CellModel> getCellModel(std::string_view view) const;
    std::shared_ptr<CellPositionModel> getCellPositionByCoordinates(int column, int row) const;
    std::vector<int> getStarWinConditionsId() const;

    // A copy with models of its own.
    std::shared_ptr<InGameModel> deepClone() const;

    static void describe(Describe<InGameModel>&);
};

}
