#pragma once

#include "shop/special/GenericSpecialOfferScenarioItem.h"

namespace game {

// The same for one offer, whose products depend on the player.
class SpecialOfferScenarioItem : public GenericSpecialOfferScenarioItem {
public:
    std::string specialOfferName;

    Offer offerModel() override;

    static void describe(Describe<SpecialOfferScenarioItem>&);
};

}
