// How karma moves after each level. A win changes it by its stars and by the wins in a row. A loss looks it up: the table
// goes by the progress that was reached, its row by the karma before, its column by the tries at this level.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class KarmaParametersModel {
public:
    struct Cell {
        float value = 0;
        bool isAbsolute = false; // it replaces karma, else it is added
    };
    struct Tier {
        std::vector<float> karmaBorders; // between the rows, ascending
        std::vector<std::vector<Cell>> recountTable;
    };

    KarmaParametersModel(); // for who has no others

    std::vector<float> decreaseOnStars{0, -0.1f, -0.2f, -0.3f};
    std::vector<float> decreaseOnSuccessiveWins{0,  0,  -0.7f, -0.8f,
                                                -1, -1, -1.5f}; // the last one for all beyond
    std::vector<float> tierBorders{0, 0.35f, 0.5f, 0.75f, 1};   // ascending
    std::vector<Tier> tiers;
    // After a boost, in the level or before it: another karma, and for how many levels.
    int overrideAttemptsBooster = 3, overrideAttemptsAmulet = 3;
    float overrideValueBooster = 1, overrideValueAmulet = 1;
    int startFromLevel = 24; // until this one is won, no level resists

    // For the loss of attempt 0, 1, …; null where the table has nothing, so that karma stays.
    const Cell* findCell(float karma, int attempt, float progress, bool useKarmaFix) const;
    float recountKarma(float karma, int attempt, float progress, bool useKarmaFix) const;

    JSONNode toJson() const;
    // Both throw a JSONError when something is missing or makes no sense.
    static KarmaParametersModel fromJson(const JSONNode& json);
    static KarmaParametersModel fromServerJson(const JSONNode& json); // see docs/server.md
};

}
