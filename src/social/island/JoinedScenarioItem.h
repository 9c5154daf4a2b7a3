#pragma once

#include "lobby/flow/scenarios/AbstractScenarioItem.h"

namespace game {

// Tells the player that the island of this device and that of the account have become one.
class JoinedScenarioItem : public AbstractScenarioItem {
public:
    std::string popupName = "Friends/joined";

    LobbyTurn turn() const override {
        return LobbyTurn::Bought;
    } // the player has logged in, and waits for it
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<JoinedScenarioItem>&);
};

}
