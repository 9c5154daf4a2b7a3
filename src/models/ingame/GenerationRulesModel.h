// One weighted choice of a generator cell, on one layer.
#pragma once

#include "models/elements/StoredModel.h"

namespace game {

class GenerationRulesModel : public StoredModel {
public:
    // Shares a bit with that of the rule chosen on the layer below; 0: no restriction.
    int blockCompatibilityMask = 0;
    int layerId = 0; // lower layers lie further inside
    // Block model id of a goal; the rule stops when the board holds all that it needs.
    int stopGenerationCondition = 0;
    int maxOnGrid = 0; // 0: no limit
    int minOnGrid = 0; // counts only with a limit that isn't below it
    float chance = 0;
    std::vector<int> blocks; // ids of what it makes, innermost first

    static void describe(Describe<GenerationRulesModel>&);
};

}
