// Reads "offers.json" by its version. One fault in it, and there are no offers; the log names it.
#pragma once

#include "shop/offers/OfferModel.h"

namespace game {

class OffersJsonParser {
public:
    using Offers = std::vector<std::shared_ptr<OfferModel>>;

    virtual ~OffersJsonParser() = default;
    // Null when it can't be read.
    virtual std::shared_ptr<OfferModel> jsonToModel(const JSONNode& json) const = 0;
    virtual std::optional<Offers> jsonToModelsArray(const JSONNode& json) const = 0; // likewise
};

class OffersJsonParser_v1 : public OffersJsonParser {
public:
    static const std::vector<std::string> offerKeys, linkKeys;

    std::shared_ptr<OfferModel> jsonToModel(const JSONNode& json) const override;
    std::optional<Offers> jsonToModelsArray(const JSONNode& json) const override;

private:
    static std::optional<OfferLinkModel> parseOfferLink(const JSONNode& json);
    static std::optional<std::vector<OfferLinkModel>> parseOfferLinks(const JSONNode& json);
};

class OfferModelVersionUtility {
public:
    static constexpr const char* fileName = "offers.json";

    static OffersJsonParser::Offers readShipped(); // empty when it can't be used
    static std::optional<OffersJsonParser::Offers> fromJson(std::string_view text);
};

}
