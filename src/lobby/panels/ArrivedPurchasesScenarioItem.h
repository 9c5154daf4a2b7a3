// Shows the player once what was bought and came late. PurchaseJournal keeps it until then.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class ArrivedPurchasesScenarioItem : public AbstractScenarioItem {
public:
    std::string popupName = "ArrivedPurchases";

    LobbyTurn turn() const override { return LobbyTurn::Bought; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<ArrivedPurchasesScenarioItem>&);
};

}
