// Opens the list of ranks when one was reached. Who closes it without taking the rank sees it again on another day.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class ExperienceScenarioItem : public AbstractScenarioItem {
public:
    std::string popupName = "Ranks";

    bool isRemovable() const override { return isRemovable_; }
    LobbyTurn turn() const override { return LobbyTurn::Rank; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<ExperienceScenarioItem>&);

private:
    static std::string rank(); // that is taken next

    bool isRemovable_ = false;
};

}
