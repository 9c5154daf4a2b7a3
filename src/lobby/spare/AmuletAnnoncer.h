// Shows a new amulet once, when the last level before the first one with it is won.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class AmuletAnnoncer : public AbstractScenarioItem {
public:
    std::vector<std::string> resourceNames;
    std::vector<std::string> amuletAnnoncePopups; // of each

    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<AmuletAnnoncer>&);

private:
    size_t offerNum_ = 0;
};

}
