/*
 * Reads and writes a list of products under one key, so a derived kind need only add its
 * isValid().
 */
#include "shop/offers/OfferProductOverride.h"

namespace game {

// This one is abstract, so only the derived kind below can be created.
DESCRIBE(OfferProductOverride) { d.base<IJsonParsable>().space("Sales"); }
DESCRIBE(DefaultOfferProductOverride) {
    d.base<OfferProductOverride>().space("Sales").creates<IJsonParsable>();
}

static constexpr const char* productsKey = "products";

JSONNode OfferProductOverride::classDataToJson() const {
    JSONArray list;
    for (auto& product : products) list.add(JsonParsableUtility::toJson(*product));
    JSONClass json;
    json[productsKey] = list;
    return json;
}

bool OfferProductOverride::initFromJson(const JSONNode& json) {
    if (!JsonParsableUtility::checkJsonForFields(json, {productsKey})) return false;
    auto list =
        JsonParsableUtility::listFromJson<OfferProduct>(json[productsKey], "Failed to parse OfferProduct");
    // A failed list leaves products empty, and false is returned. An empty list that parses is a
    // success.
    products = list.value_or(std::vector<std::shared_ptr<OfferProduct>>());
    return list.has_value();
}

}
