// A picture of stars. Each of them is lit by levels that are won once more, by night.
#pragma once

#include "core/util/PathAndBundleNamePair.h"

namespace game {

// What this build knows of a constellation: how it is called and drawn.
struct ConstellationRef {
    std::string id;
    std::string nameLocalizationKey, description;
    std::vector<int> stars;                    // the levels that each of them takes
    PathAndBundleNamePair pathToConstellation; // a ConstellationComponent

    static void describe(Describe<ConstellationRef>&);
};

struct Constellation {
    struct Reward {
        int starNumber = 0; // from 1
        std::string productName;
    };

    std::string id;
    std::vector<int> levelNumbers; // of the main season, from 1
    std::vector<Reward> middleRewards;
    std::string finalReward; // the name of a product, likewise
    std::vector<int> stars;  // the levels that each takes
    int number = 0;          // from 0
    bool isSkipped = false;  // counts as complete in this run
    Constellation *next = nullptr, *previous = nullptr;
};

}
