// One weighted choice of a generator cell, on one layer.
#pragma once

#include "models/elements/StoredModel.h"

namespace game {

class GenerationRulesModel : public StoredModel {
public:
    int blockCompatibilityMask =
        0;           // shares a bit with that of the rule chosen on the layer below; 0: no restriction
    int layerId = 0; // lower layers lie further inside
    int stopGenerationCondition =
        0;             // block model id of a goal; the rule stops when the board holds all that it needs
    int maxOnGrid = 0; // 0: no limit
    int minOnGrid = 0; // counts only with a limit that isn't below it
    float chance = 0;
    std::vector<int> blocks; // ids of what it makes, innermost first

    static void describe(Describe<GenerationRulesModel>&);
};

}
