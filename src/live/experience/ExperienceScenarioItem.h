// Opens the list of ranks when one was reached. Who closes it without taking the rank sees it again after the next level.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class ExperienceScenarioItem : public AbstractScenarioItem {
public:
    std::string popupName = "Ranks";

    bool isRemovable() const override { return isRemovable_; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<ExperienceScenarioItem>&);

private:
    int shownLevel_ = 0; // the highest rank that it was opened for
    bool isRemovable_ = false;
};

}
