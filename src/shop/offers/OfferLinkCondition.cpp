/*
 * Decides whether a link may be followed when a run of an offer ends. Each concrete condition can
 * be created as an IJsonParsable of the space "Sales", and its checkCondition() compares its
 * fields with what the LinkConditionArgs carry. Missing arguments count as nothing bought, while
 * the two conditions that count runs fail without user data.
 */
#include "shop/offers/OfferLinkCondition.h"

#include "shop/offers/BoughtOfferInfo.h"
#include "shop/offers/OfferUserData.h"

namespace game {

DESCRIBE(OfferLinkCondition) { d.base<IJsonParsable>().space("Sales"); }
DESCRIBE(OfferBoughtLinkCondition) {
    d.base<OfferLinkCondition>().space("Sales").creates<IJsonParsable>();
    d.field("isBought", &OfferBoughtLinkCondition::isBought).tag(modelField, "isBought");
}
DESCRIBE(ProductBoughtLinkCondition) {
    d.base<OfferLinkCondition>().space("Sales").creates<IJsonParsable>();
    d.field("productName", &ProductBoughtLinkCondition::productName).tag(modelField, "product");
}
DESCRIBE(ProductNotBoughtLinkCondition) {
    d.base<ProductBoughtLinkCondition>().space("Sales").creates<IJsonParsable>();
}
DESCRIBE(TimesOfferBoughtLinkCondition) {
    d.base<OfferLinkCondition>().space("Sales").creates<IJsonParsable>();
    // The key in the model is "compOp", unlike the name of the field.
    d.field("comparisonOp", &TimesOfferBoughtLinkCondition::comparisonOp).tag(modelField, "compOp");
    d.field("timesBought", &TimesOfferBoughtLinkCondition::timesBought).tag(modelField, "timesBought");
}
DESCRIBE(TimesOfferNotBoughtLinkCondition) {
    d.base<OfferLinkCondition>().space("Sales").creates<IJsonParsable>();
    d.field("comparisonOp", &TimesOfferNotBoughtLinkCondition::comparisonOp).tag(modelField, "compOp");
    d.field("timesNotBought", &TimesOfferNotBoughtLinkCondition::timesNotBought)
        .tag(modelField, "timesNotBought");
}

// The counter of the offer stands on the left and the number of the condition on the right: ">="
// with 3 fails at 2 and holds from 3 on. An unknown operation is logged and fails whatever the
// numbers are.
static bool compare(int64_t a, const std::string& operation, int64_t b) {
    if (operation == ">") return a > b;
    if (operation == ">=") return a >= b;
    if (operation == "==") return a == b;
    if (operation == "!=") return a != b;
    if (operation == "<") return a < b;
    if (operation == "<=") return a <= b;
    JsonParsableUtility::logError("Unknown comparison operation: " + operation);
    return false;
}

bool OfferBoughtLinkCondition::checkCondition(const LinkConditionArgs& args) const {
    // Without the argument the run counts as not bought, so a condition with isBought false holds.
    return args.getArg<bool>(LinkConditionArgs::isBought).value_or(false) == isBought;
}

bool ProductBoughtLinkCondition::checkCondition(const LinkConditionArgs& args) const {
    using Products = std::vector<BoughtOfferProductInfo>;
    auto bought = args.getArg<Products>(LinkConditionArgs::boughtProducts).value_or(Products());
    return std::ranges::any_of(bought, [this](auto& one) { return one.product->productName == productName; });
}

bool ProductNotBoughtLinkCondition::checkCondition(const LinkConditionArgs& args) const {
    // The plain opposite of the base, so it also holds when the args carry no products.
    return !ProductBoughtLinkCondition::checkCondition(args);
}

static std::shared_ptr<OfferUserData> userDataOf(const LinkConditionArgs& args) {
    auto offer = args.getArg<std::shared_ptr<OfferModel>>(LinkConditionArgs::offerModel).value_or(nullptr);
    return offer ? offer->offerUserData() : nullptr;
}

bool TimesOfferBoughtLinkCondition::checkCondition(const LinkConditionArgs& args) const {
    auto data = userDataOf(args);
    return data && compare(data->timesBought(), comparisonOp, timesBought);
}

bool TimesOfferNotBoughtLinkCondition::checkCondition(const LinkConditionArgs& args) const {
    auto data = userDataOf(args);
    // Not the negation of the condition above: without user data both are false.
    return data && compare(data->timesNotBought(), comparisonOp, timesNotBought);
}

}
