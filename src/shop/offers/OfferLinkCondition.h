// What has to be true of a run that ends, so that a link leads on from it.
#pragma once

#include "shop/offers/IJsonParsable.h"
#include "shop/offers/LinkConditionArgs.h"

namespace game {

class OfferLinkCondition : public IJsonParsable {
public:
    virtual bool checkCondition(const LinkConditionArgs& args) const = 0;
    static void describe(Describe<OfferLinkCondition>&);
};

class OfferBoughtLinkCondition : public OfferLinkCondition {
public:
    bool isBought = false; // anything of it
    bool checkCondition(const LinkConditionArgs& args) const override;
    static void describe(Describe<OfferBoughtLinkCondition>&);
};

class ProductBoughtLinkCondition : public OfferLinkCondition {
public:
    std::string productName;
    bool checkCondition(const LinkConditionArgs& args) const override;
    static void describe(Describe<ProductBoughtLinkCondition>&);
};

class ProductNotBoughtLinkCondition : public ProductBoughtLinkCondition {
public:
    bool checkCondition(const LinkConditionArgs& args) const override;
    static void describe(Describe<ProductNotBoughtLinkCondition>&);
};

// In all runs of the offer. The one that ends doesn't count as bought yet, only as refused.
class TimesOfferBoughtLinkCondition : public OfferLinkCondition {
public:
    std::string comparisonOp; // ">", ">=", "==", "!=", "<" or "<="
    int timesBought = 0;
    bool checkCondition(const LinkConditionArgs& args) const override;
    static void describe(Describe<TimesOfferBoughtLinkCondition>&);
};

class TimesOfferNotBoughtLinkCondition : public OfferLinkCondition {
public:
    std::string comparisonOp;
    int timesNotBought = 0;
    bool checkCondition(const LinkConditionArgs& args) const override;
    static void describe(Describe<TimesOfferNotBoughtLinkCondition>&);
};

}
