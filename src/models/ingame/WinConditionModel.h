// A level's goals. A required one must be reached to win.
#pragma once

#include "models/elements/GridObjectModel.h"

namespace game {

class WinConditionModel : public StoredModel {
public:
    static constexpr int targetProgressLength = 20;

    std::string type;
    std::vector<int> modifications; // ids of what reaching it changes for the player
    bool required = false;
    // The band in which the progress should lie over the course of the level.
    std::vector<float> minTargetProgress = std::vector<float>(targetProgressLength, 0);
    std::vector<float> maxTargetProgress = std::vector<float>(targetProgressLength, 1);

    float f1(float x) const { return curve(minTargetProgress, x); } // x: how far the level has run, 0 to 1
    float f2(float x) const { return curve(maxTargetProgress, x); }
    static void describe(Describe<WinConditionModel>&);

private:
    static float curve(const std::vector<float>& points, float x); // 0 without points
};

class ScoreWinConditionModel : public WinConditionModel {
public:
    int targetScore = 0;
    static void describe(Describe<ScoreWinConditionModel>&);
};

class BlockWinConditionModel : public WinConditionModel {
public:
    int targetBlock = 0; // the first of the list
    int targetBlockCount = 0;
    std::vector<int> targetBlocks; // ids in the level's block bank, any of which counts

    JSONClass toJson(bool saveClassType = false) const override;
    void fromJson(const JSONNode& json) override;
    static void describe(Describe<BlockWinConditionModel>&);
};

class CellWinConditionModel : public WinConditionModel {
public:
    int targetCell = 0;
    int targetCellCount = 0;
    std::vector<int> targetCells; // ids in the level's cell bank

    JSONClass toJson(bool saveClassType = false) const override;
    void fromJson(const JSONNode& json) override;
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
