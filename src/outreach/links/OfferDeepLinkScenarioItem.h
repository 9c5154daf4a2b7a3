// Opens the window of an offer that a link has brought as soon as the lobby is quiet: the player has come for it.
#pragma once

#include "shop/special/GenericSpecialOfferScenarioItem.h"

namespace game {

class OfferDeepLinkScenarioItem : public GenericSpecialOfferScenarioItem {
public:
    LobbyTurn turn() const override { return LobbyTurn::Bought; }
    bool isPopupScenario() const override { return false; } // somebody has asked for it
    bool isRemovable() const override { return false; }
    bool checkCondition() override;
    void execute() override;

    static void describe(Describe<OfferDeepLinkScenarioItem>&);
};

}
