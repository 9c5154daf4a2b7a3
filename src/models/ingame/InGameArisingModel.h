// When and how many climbing blocks a level makes.
#pragma once

#include "models/elements/StoredModel.h"

namespace game {

class InGameArisingModel : public StoredModel {
public:
    std::vector<int> intervals; // moves between two of them: one is drawn each time
    int maxOnGrid = 0;
    static void describe(Describe<InGameArisingModel>&);
};

}
