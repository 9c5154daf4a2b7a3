// Tells the player that the island of this device and that of the account have become one.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class JoinedScenarioItem : public AbstractScenarioItem {
public:
    std::string popupName = "Friends/joined";

    // The player has logged in, and waits for it.
    LobbyTurn turn() const override { return LobbyTurn::Bought; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<JoinedScenarioItem>&);
};

}
