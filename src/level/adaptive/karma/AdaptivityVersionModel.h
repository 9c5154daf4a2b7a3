// One of the ways in which levels adapt to the player. They are numbered, so that focus groups can be compared.
#pragma once

#include "core/game.h"

namespace game {

struct AdaptivityVersionModel {
    enum Version {
        penaltyOffKarmaOff = 1,
        penaltyOnKarmaOff,
        penaltyOffKarmaOn,
        penaltyOnKarmaOn,
        noKarma,      // new blocks come by chance alone
        perLevelKarma // karma grows with the tries at this level, whatever happened before
    };

    explicit AdaptivityVersionModel(int version = penaltyOffKarmaOff); // any other number is the first

    int version;
    float distributionPenaltyK; // how much the search minds colours that stray from their chances
    bool useDistributionPenaltyFix, useKarmaFix, perLevelTweak;
};

}
