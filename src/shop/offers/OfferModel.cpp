/*
 * Answers what others ask of one offer's data: whether a link applies, which products count at the
 * moment, and under which texts it is shown.
 */
#include "shop/offers/OfferModel.h"

#include "core/i18n/Localization.h"
#include "shop/offers/OfferUserData.h"

namespace game {

DESCRIBE(OfferModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>().tag(serverModelType, "Offers");
}

// A link without conditions fits at once, as all_of is true for an empty list.
bool OfferLinkModel::checkConditions(const LinkConditionArgs& args) const {
    return std::ranges::all_of(conditions, [&](auto& condition) { return condition->checkCondition(args); });
}

std::string OfferModel::localizedName() const { return Localization::get(nameLocalizationKey); }
std::string OfferModel::localizedAbout() const { return Localization::get(nameLocalizationKey + ".about"); }

// Each list is asked anew at every call, so the answer may change between two calls. With the
// first list invalid and the next two valid, the second is taken.
std::vector<std::shared_ptr<OfferProduct>> OfferModel::currentOfferProducts() const {
    auto valid = std::ranges::find_if(offerProducts, [](auto& list) { return list->isValid(); });
    return valid == offerProducts.end() ? std::vector<std::shared_ptr<OfferProduct>>() : (*valid)->products;
}

std::shared_ptr<OfferUserData> OfferModel::offerUserData() const {
    return std::dynamic_pointer_cast<OfferUserData>(userData());
}

}
