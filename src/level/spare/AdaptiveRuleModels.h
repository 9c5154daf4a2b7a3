// Rules by which a level may adapt, as plain data. Levels don't have any so far.
#pragma once

#include "core/json/BaseModel.h"

namespace game {

enum class AdaptiveCondition { equal, less, more };

// Has no data of its own; it lets rules on moves and on targets be handled through one type.
class AdaptiveRuleModel : public BaseModel {
public:
    static void describe(Describe<AdaptiveRuleModel>&);
};

// Amounts are text and conditions a separate list. Nothing here keeps the two equally long, so
// code that pairs them must compare their sizes.
class MovesAdaptiveRuleModel : public AdaptiveRuleModel {
public:
    std::vector<std::string> movesAmount;
    std::vector<AdaptiveCondition> rule;
    static void describe(Describe<MovesAdaptiveRuleModel>&);
};

// Holds the same data as its base; only the type tells them apart.
class LevelUnusedMovesAdaptiveRuleModel : public MovesAdaptiveRuleModel {
public:
    static void describe(Describe<LevelUnusedMovesAdaptiveRuleModel>&);
};

class TargetsAdaptiveRuleModel : public AdaptiveRuleModel {
public:
    std::vector<std::string> targetId;
    bool ifActive = true;
    static void describe(Describe<TargetsAdaptiveRuleModel>&);
};

class ShuffleLockerModel : public BaseModel {
public:
    std::vector<std::string> triggers, stopTriggers;
    std::vector<int> targetRows;
    int availableMoves = 0, lockingPeriod = 0;
    static void describe(Describe<ShuffleLockerModel>&);
};

}
