// The open window of an offer.
#pragma once

#include "shop/offers/BoughtOfferInfo.h"

namespace game {

class IOfferDisplay {
public:
    virtual ~IOfferDisplay() = default;
    virtual std::string displayName() const = 0;
    virtual std::shared_ptr<OfferModel> offer() const = 0;
    virtual void closeDisplay() = 0;
};

// All windows that OfferManager opens.
class IOfferPopup {
public:
    virtual ~IOfferPopup() = default;
    virtual void setup(const std::shared_ptr<OfferModel>& offer) = 0;
};

}
