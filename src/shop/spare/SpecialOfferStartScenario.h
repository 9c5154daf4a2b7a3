// The same for one offer, whose products depend on the player.
#pragma once

#include "shop/spare/GenericSpecialOfferStartScenario.h"

namespace game {

class SpecialOfferStartScenario : public GenericSpecialOfferStartScenario {
public:
    std::string specialOfferName;

    Offer offerModel() override;

    static void describe(Describe<SpecialOfferStartScenario>&);
};

}
