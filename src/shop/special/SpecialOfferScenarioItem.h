// The same for one offer, whose products depend on the player.
#pragma once

#include "shop/special/GenericSpecialOfferScenarioItem.h"

namespace game {

class SpecialOfferScenarioItem : public GenericSpecialOfferScenarioItem {
public:
    std::string specialOfferName;

    Offer offerModel() override;

    static void describe(Describe<SpecialOfferScenarioItem>&);
};

}
