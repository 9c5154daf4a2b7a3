/*
 * Turns the shipped JSON text into offer models. The outer shape is checked first, then the number
 * in "ver" picks a parser, which goes down through offers, links and conditions. A failure at any
 * depth is handed up as null or as an empty optional, so a caller never gets half a list. Links
 * come out with the name of the next offer alone; the pointer to its model is still empty here.
 */
#include "shop/offers/OfferModelVersionUtility.h"

#include "core/files/FileUtils.h"
#include "core/json/JSON.h"

namespace game {

using Utility = JsonParsableUtility;

const std::vector<std::string> OffersJsonParser_v1::offerKeys{
    "name", "isEntry", "duration", "nameLocalization", "popupName", "buttonName", "products", "links"};
const std::vector<std::string> OffersJsonParser_v1::linkKeys{"next", "delay", "conditions"};

auto OffersJsonParser_v1::jsonToModelsArray(const JSONNode& json) const -> std::optional<Offers> {
    if (!json.isArray()) return Utility::logError("json is not array"), std::nullopt;
    Offers offers;
    for (auto& element : json.childs()) {
        offers.push_back(jsonToModel(element));
        // A null may sit in the list for a moment, but the whole list is dropped with it.
        if (!offers.back()) return Utility::logError("Failed to parse offer model from json"), std::nullopt;
    }
    return offers;
}

std::shared_ptr<OfferModel> OffersJsonParser_v1::jsonToModel(const JSONNode& json) const {
    if (!Utility::checkJsonForFields(json, offerKeys)) return nullptr;
    // The JSON carries no id, so each model starts with -1.
    auto offer = std::make_shared<OfferModel>(-1, json["name"].value());
    offer->isEntry = json["isEntry"].asBool();
    offer->duration = json["duration"].asInt();
    offer->nameLocalizationKey = json["nameLocalization"].value();
    offer->popupName = json["popupName"].value();
    offer->buttonName = json["buttonName"].value();
    auto products =
        Utility::listFromJson<OfferProductOverride>(json["products"], "failed to parse OfferProductOverride");
    auto links = parseOfferLinks(json["links"]);
    // Tested only after both have been parsed, so one run can log a fault in the products and
    // another in the links.
    if (!products || !links) return nullptr;
    offer->offerProducts = std::move(*products);
    offer->links = std::move(*links);
    return offer;
}

std::optional<std::vector<OfferLinkModel>> OffersJsonParser_v1::parseOfferLinks(const JSONNode& json) {
    if (!json.isArray()) return Utility::logError("json is not array"), std::nullopt;
    std::vector<OfferLinkModel> links;
    for (auto& element : json.childs()) {
        auto link = parseOfferLink(element);
        if (!link) return Utility::logError("Failed to parse offer link"), std::nullopt;
        links.push_back(std::move(*link));
    }
    return links;
}

std::optional<OfferLinkModel> OffersJsonParser_v1::parseOfferLink(const JSONNode& json) {
    if (!Utility::checkJsonForFields(json, linkKeys)) return {};
    auto conditions =
        Utility::listFromJson<OfferLinkCondition>(json["conditions"], "Failed to parse OfferLinkCondition");
    if (!conditions) return {};
    // Filled by position: the order must be that of the members of OfferLinkModel. The last one
    // leaves nextOfferModel empty.
    return OfferLinkModel{json["next"].value(), json["delay"].asInt(), std::move(*conditions), {}};
}

std::optional<OffersJsonParser::Offers> OfferModelVersionUtility::fromJson(std::string_view text) {
    // Made once, at the first call. A new format needs its own entry here beside the old one.
    static const std::map<int, std::shared_ptr<OffersJsonParser>> parsers{
        {1, std::make_shared<OffersJsonParser_v1>()}};
    JSONNode json;
    try {
        // Text that isn't whole and text that makes the parser throw both leave json as it was
        // created, and the one test below answers for the two.
        if (JSON::isWhole(text)) json = JSONNode::parse(text);
    } catch (const JSONError&) {
    }
    if (json == nullptr) return Utility::logError("Failed to parse json"), std::nullopt;
    // An empty "ver" counts as 0, and 0 as no version, so no format can have that number. A 2
    // passes here and fails at the lookup below.
    int version = json["ver"].value().empty() ? 0 : json["ver"].asInt();
    if (!version) return Utility::logError("json doesnt have version"), std::nullopt;
    if (JSON::isNull(json, "data")) return Utility::logError("json doesnt have data"), std::nullopt;
    auto parser = parsers.find(version);
    if (parser == parsers.end())
        return Utility::logError("unsupported json version " + Text::toText(version)), std::nullopt;
    return parser->second->jsonToModelsArray(json["data"]);
}

OffersJsonParser::Offers OfferModelVersionUtility::readShipped() {
    std::ifstream file(FileUtils::getBundlePathToFile(fileName), std::ios::binary);
    std::string text{std::istreambuf_iterator<char>(file), {}};
    // A file that can't be opened reads as empty text too, so this covers both cases.
    if (text.empty()) return Utility::logError("Failed to read from offers.json"), OffersJsonParser::Offers();
    auto offers = fromJson(text);
    if (!offers) Utility::logError("Failed to parse offers");
    return offers.value_or(OffersJsonParser::Offers());
}

}
