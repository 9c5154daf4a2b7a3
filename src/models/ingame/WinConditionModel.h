// A level's goals. A required one must be reached to win.
#pragma once

#include "models/elements/GridObjectModel.h"

namespace game {

class WinConditionModel : public StoredModel {
public:
    static constexpr int TargetProgressLength = 20;

    std::string Type;
    std::vector<int> Modifications; // ids of what reaching it changes for the player
    bool Required = false;
    // The band in which the progress should lie over the course of the level.
    std::vector<float> MinTargetProgress = std::vector<float>(TargetProgressLength, 0);
    std::vector<float> MaxTargetProgress = std::vector<float>(TargetProgressLength, 1);

    float f1(float x) const { return curve(MinTargetProgress, x); } // x: how far the level has run, 0 to 1
    float f2(float x) const { return curve(MaxTargetProgress, x); }
    static void describe(Describe<WinConditionModel>&);

private:
    static float curve(const std::vector<float>& points, float x); // 0 without points
};

class ScoreWinConditionModel : public WinConditionModel {
public:
    int TargetScore = 0;
    static void describe(Describe<ScoreWinConditionModel>&);
};

class BlockWinConditionModel : public WinConditionModel {
public:
    int TargetBlock = 0; // the first of the list
    int TargetBlockCount = 0;
    std::vector<int> TargetBlocks; // ids in the level's block bank, any of which counts

    JSONClass ToJson(bool saveClassType = false) const override;
    void FromJson(const JSONNode& json) override;
    static void describe(Describe<BlockWinConditionModel>&);
};

class CellWinConditionModel : public WinConditionModel {
public:
    int TargetCell = 0;
    int TargetCellCount = 0;
    std::vector<int> TargetCells; // ids in the level's cell bank

    JSONClass ToJson(bool saveClassType = false) const override;
    void FromJson(const JSONNode& json) override;
    static void describe(Describe<CellWinConditionModel>&);
};

// To make such cells, not to clear them.
class MakeCellWinConditionModel : public CellWinConditionModel {
public:
    static void describe(Describe<MakeCellWinConditionModel>&);
};

class TunnelWinConditionModel : public WinConditionModel {
public:
    static void describe(Describe<TunnelWinConditionModel>&);
};

}
