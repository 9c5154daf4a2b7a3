/*
 * Packs the outcome of an offer into named values for the conditions of links, and writes them as
 * text for the log.
 */
#include "shop/offers/LinkConditionArgs.h"

#include "engine/base/Text.h"
#include "shop/offers/BoughtOfferInfo.h"

namespace game {

LinkConditionArgs LinkConditionArgs::createArgs(const BoughtOfferInfo& info) {
    LinkConditionArgs args;
    // getArg compares types, so a condition must ask for the type stored here: a shared pointer to
    // the offer, a bool, or the vector of bought products.
    args.setArg(offerModel, info.offerModel);
    args.setArg(isBought, info.wasBought());
    args.setArg(boughtProducts, info.boughtProducts);
    return args;
}

void LinkConditionArgs::setArg(const std::string& name, Value value) { args_[name] = std::move(value); }

static std::string textOf(const Value& value) {
    // Offers and products appear by name; an absent offer or an empty value gives an empty text.
    if (auto* offer = value.peek<std::shared_ptr<OfferModel>>()) return *offer ? (*offer)->name() : "";
    if (auto* products = value.peek<std::vector<BoughtOfferProductInfo>>()) {
        std::vector<std::string> names;
        for (auto& one : *products) names.push_back(one.product->productName);
        return Text::join(names, " ");
    }
    return value ? value.to<std::string>() : "";
}

std::string LinkConditionArgs::toString() const {
    std::string text;
    // Each pair ends with a comma and a space, the last one too.
    for (auto& [name, value] : args_) text += name + ":" + textOf(value) + ", ";
    return text;
}

}
