#pragma once

#include "core/json/JSONNode.h"
#include "models/ingame/IntVector2.h"

namespace game {

// A tutorial hint: a bubble at a given move.
class InGameHintNewModel {
public:
    enum HintTypeEnum { SimpleHint, BoosterHint };

    HintTypeEnum HintType = SimpleHint; // a booster hint points at the boost's button
    int Moves = 0;                      // the step at which it is shown
    std::string Message, Tag;
    int BoostIndex = -1; // into boostSkillNames: unlocked by the hint; -1: none
    bool IsFingerDisabled = false;
    bool IsSkipable = true;
    std::vector<IntVector2> UnlockedCellPos; // may be touched
    std::vector<IntVector2> VisibleCellPos;

    // The product may rename them.
    static inline std::array<std::string, 3> boostSkillNames{"boostUnoDamago", "boostSwapElements",
                                                             "boostCross"};

    InGameHintNewModel() = default;
    explicit InGameHintNewModel(const JSONNode& json);
    JSONClass ToJson() const;
    bool IsMessageHint() const {
        return HintType == SimpleHint && (VisibleCellPos.empty() || UnlockedCellPos.empty());
    }

    friend bool operator==(const InGameHintNewModel&, const InGameHintNewModel&) = default;
};

}
