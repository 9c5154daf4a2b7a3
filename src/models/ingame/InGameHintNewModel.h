// A tutorial hint: a bubble at a given move.
#pragma once

#include "core/json/JSONNode.h"
#include "models/ingame/IntVector2.h"

namespace game {

class InGameHintNewModel {
public:
    enum HintTypeEnum { SimpleHint, BoosterHint };

    HintTypeEnum hintType = SimpleHint; // a booster hint points at the boost's button
    int moves = 0;                      // the step at which it is shown
    std::string message, tag;
    int boostIndex = -1; // into boostSkillNames: unlocked by the hint; -1: none
    bool isFingerDisabled = false;
    bool isSkipable = true;
    std::vector<IntVector2> unlockedCellPos; // may be touched
    std::vector<IntVector2> visibleCellPos;

    // The product may rename them.
    static inline std::array<std::string, 3> boostSkillNames{"boostHammer", "boostSwapElements",
                                                             "boostCross"};

    InGameHintNewModel() = default;
    explicit InGameHintNewModel(const JSONNode& json);
    JSONClass toJson() const;
    std::string unlockedSkillName() const { // or none
        return boostIndex >= 0 && boostIndex < int(boostSkillNames.size())
                   ? boostSkillNames[size_t(boostIndex)]
                   : "";
    }
    bool isMessageHint() const {
        return hintType == SimpleHint && (visibleCellPos.empty() || unlockedCellPos.empty());
    }

    friend bool operator==(const InGameHintNewModel&, const InGameHintNewModel&) = default;
};

}
