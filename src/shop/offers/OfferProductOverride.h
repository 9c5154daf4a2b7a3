// A list of what an offer sells. The first one that is valid counts.
#pragma once

#include "shop/offers/OfferProduct.h"

namespace game {

class OfferProductOverride : public IJsonParsable {
public:
    std::vector<std::shared_ptr<OfferProduct>> products;

    virtual bool isValid() const = 0;
    JSONNode classDataToJson() const override;
    bool initFromJson(const JSONNode& json) override;

    static void describe(Describe<OfferProductOverride>&);
};

class DefaultOfferProductOverride : public OfferProductOverride {
public:
    bool isValid() const override { return true; }
    static void describe(Describe<DefaultOfferProductOverride>&);
};

}
