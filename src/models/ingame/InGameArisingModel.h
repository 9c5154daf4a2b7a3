#pragma once

#include "models/elements/StoredModel.h"

namespace game {

// When and how many climbing blocks a level makes.
class InGameArisingModel : public StoredModel {
public:
    std::vector<int> Intervals; // moves between two of them: one is drawn each time
    int MaxOnGrid = 0;
    static void describe(Describe<InGameArisingModel>&);
};

}
