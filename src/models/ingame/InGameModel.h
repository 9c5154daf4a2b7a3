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

    static constexpr int ATTEMPTS_MIN = 1, ATTEMPTS_MAX = 30;
    static constexpr int GRID_WIDTH_MIN = 1, GRID_WIDTH_MAX = 55, GRID_HEIGHT_MIN = 1, GRID_HEIGHT_MAX = 45;

    std::string Name;
    std::string ApiVersion = "2.0";
    int GridWidth = 0, GridHeight = 0;
    int Attempts = 1; // how many a player is expected to need
    int GoldMultiplier = 1;
    int AccumulatableBoostAmount = 0; // 0: the boost's circle works it out
    bool IsAdaptivityEnabled = false;
    int MaxSameInColumn = 0;
    bool LimitTargetGeneration = false;
    bool DisableFlyThroughHoles = false;
    int SectorTransitionThreshold = 0;
    bool _NightModeOn = false;
    int WindAnimation = 0;

    List<CellPositionModel> CellPositionModels;
    List<CellModel> CellBank;
    List<BlockModel> BlockBank;
    List<InGameResourceModel> GameResourceModels;
    List<WinConditionModel> WinConditionModels;
    List<GenerationRulesModel> GenerationRulesModels;
    std::vector<InGameHintModel> Hints;
    std::vector<InGameHintNewModel> NewHints;
    std::vector<InGameEventModel> Events;
    List<InGameConveyerModel> Conveyers;
    InGameTunnelModel Tunnel;
    GenerationQueuesModel Queues;
    std::shared_ptr<InGameArisingModel> ArisingModel; // may be absent
    std::vector<BearCellAreaModel> BearAreas;
    std::vector<SpawnCellPositionModel> SpawnCellPositions;
    std::vector<IntVector2> ReshuffleIgnoredPositions; // left out when the board is mixed
    std::vector<IntVector2> MatchBlockingPositions;    // whose first block must not match its neighbours
    std::vector<IntVector2> BoostsNoSpawnPositions;    // where start boosts place nothing
    std::vector<IntVector2> VoidCells;
    std::map<int, std::vector<IntVector2>> RandomBlockPositions; // by group
    std::map<int, std::vector<int>>
        RandomBlockSettings; // by group: ids of which one is drawn for all its positions
    int adaptivityVersion = 0;
    int seasonId = 0; // stored beside the level, not in it

    int DifficultLevel() const { return Attempts >= 10 ? 7 : Attempts >= 5 ? 5 : 1; }
    bool IsTimed() const;

    // The first that fits, or null.
    template<class T> static std::shared_ptr<T> ById(const List<T>& list, int id) {
        auto found = std::ranges::find(list, id, &BaseModel::Id);
        return found == list.end() ? nullptr : *found;
    }
    std::shared_ptr<BlockModel> GetBlockModelByID(int id) const { return ById(BlockBank, id); }
    std::shared_ptr<BlockModel> GetBlockModel(std::string_view view, int lifeCount = -1) const; // -1: any
    std::shared_ptr<CellModel> GetCellModel(std::string_view view) const;
    template<class T> std::shared_ptr<CellModel> GetCellModel() const; // of exactly this class
    std::shared_ptr<CellPositionModel> GetCellPositionByCoordinates(int column, int row) const;
    std::vector<int> getStarWinConditionsId() const;

    // A copy with models of its own.
    std::shared_ptr<InGameModel> DeepClone() const;

    static void describe(Describe<InGameModel>&);
};

template<class T> std::shared_ptr<CellModel> InGameModel::GetCellModel() const {
    auto found = std::ranges::find_if(CellBank, [](auto& cell) { return typeid(*cell) == typeid(T); });
    return found == CellBank.end() ? nullptr : *found;
}

}
