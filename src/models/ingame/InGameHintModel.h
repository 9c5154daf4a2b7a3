#pragma once

#include "models/ingame/InGameHintNewModel.h"
#include "models/ingame/InGameUIMaskModel.h"

namespace game {

// A tutorial hint in its older form.
class InGameHintModel {
public:
    std::vector<IntVector2> UnlockedCellPos;
    std::string HintMessage, HintTag;
    InGameUIMaskModel mask; // what stays visible
    int MoveNumber = 0;
    bool ShowNextButton = false;

    static constexpr const char* BoosterNames[] = {"boostHammer", "boostSwapElements", "boostBailer",
                                                   "boostColorBomb", "boostCannonHor"};
    std::vector<std::string> UnlockedSkillNames() const;

    InGameHintModel() = default;
    explicit InGameHintModel(const JSONNode& json);
    JSONClass ToJson() const;
    InGameHintNewModel ToNew() const;

    friend bool operator==(const InGameHintModel&, const InGameHintModel&) = default;
};

}
