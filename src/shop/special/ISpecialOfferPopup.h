// A popup that sells a special offer. Who opens it hands over the offer as soon as it is there.
#pragma once

#include "shop/special/SpecialOfferModel.h"

namespace game {

class ISpecialOfferPopup {
public:
    virtual ~ISpecialOfferPopup() = default;
    virtual void setup(std::shared_ptr<SpecialOfferModel> offer) = 0;
};

}
