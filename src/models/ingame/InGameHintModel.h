// A tutorial hint in its older form.
#pragma once

#include "models/ingame/InGameHintNewModel.h"
#include "models/ingame/InGameUIMaskModel.h"

namespace game {

// Holds a hint of the older form, whose mask refers to boosters by number. The names of those
// boosters come from a fixed table here, and toNew gives the newer form.
class InGameHintModel {
public:
    std::vector<IntVector2> unlockedCellPos;
    std::string hintMessage, hintTag;
    InGameUIMaskModel mask; // what stays visible
    int moveNumber = 0;
    bool showNextButton = false;

    // Stored hints refer to places in this table, so its order must stay.
    static constexpr const char* boosterNames[] = {"boostHammer", "boostSwapElements", "boostBailer",
                                                   "boostColorBomb", "boostCannonHor"};
    std::vector<std::string> unlockedSkillNames() const;

    InGameHintModel() = default;
    explicit InGameHintModel(const JSONNode& json);
    JSONClass toJson() const;
    InGameHintNewModel toNew() const;

    friend bool operator==(const InGameHintModel&, const InGameHintModel&) = default;
};

}
