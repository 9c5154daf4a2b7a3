// Shows in the lobby what a link has brought.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class GiftDeepLinkScenarioItem : public AbstractScenarioItem {
public:
    LobbyTurn turn() const override { return LobbyTurn::Bought; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<GiftDeepLinkScenarioItem>&);
};

}
