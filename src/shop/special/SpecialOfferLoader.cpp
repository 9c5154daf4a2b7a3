/*
 * Turns the special offers among the game parameters into models with their user data, and hands
 * them out as one list through specialOffersLoaded. load() subscribes to changes and reads at
 * once; each later change builds new models instead of altering the old ones. parseAnswer() takes
 * the entries one by one, so that a faulty one doesn't stop the rest. The tables at the top
 * translate between texts and enum values in both directions.
 */
#include "shop/special/SpecialOfferLoader.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/parameters/GameParameters.h"
#include "shop/special/SpecialOfferUserData.h"

namespace game {

using OfferType = SpecialOfferModel::OfferType;
using PeriodicType = SpecialOfferModel::OfferPeriodicType;

namespace {

// The first one also stands for all other texts.
const std::vector<std::pair<std::string, OfferType>> types{{"special", OfferType::ThreeProducts},
                                                           {"oneProduct", OfferType::OneProduct},
                                                           {"oneshot", OfferType::OneShot}};
// Here too the first entry is the fallback, so Once has to stay in front.
const std::vector<std::pair<std::string, PeriodicType>> periods{
    {"Once", PeriodicType::Once}, {"Day", PeriodicType::Day}, {"GameStart", PeriodicType::GameStart}};

// The comparison is exact, including upper and lower case: "oneshot" gives OneShot, but "OneShot"
// isn't listed and gives ThreeProducts. The table must not be empty.
template<class T> T valueOf(const std::vector<std::pair<std::string, T>>& names, const std::string& text) {
    auto found = std::ranges::find(names, text, &std::pair<std::string, T>::first);
    return (found == names.end() ? names.front() : *found).second;
}
// There is no fallback in this direction: the result of the search is used unchecked, so a new
// enum value needs its entry in the table.
template<class T> std::string textOf(const std::vector<std::pair<std::string, T>>& names, T value) {
    return std::ranges::find(names, value, &std::pair<std::string, T>::second)->first;
}

}

// Without GameParameters nothing is subscribed, and read() still raises the event with an empty
// list, so the listeners get an answer either way.
void SpecialOfferLoader::load() {
    if (auto parameters = D::i<GameParameters>())
        parameters->onChanged.add({this, &SpecialOfferLoader::read});
    read();
}

void SpecialOfferLoader::read() {
    auto parameters = D::i<GameParameters>();
    specialOffersLoaded.raise(parameters ? parseAnswer(parameters->data()[specialOffersKey]) : Offers());
}

SpecialOfferLoader::Offers SpecialOfferLoader::parseAnswer(const GameParametersCollection& offers) {
    Offers all;
    for (int i = 0; i < offers.count(); ++i) {
        auto offer = std::make_shared<SpecialOfferModel>();
        try {
            parse(offers[i], *offer);
            offer->getModifications(); // before anybody can buy
            // Made from the model, so parse() must have filled that first.
            offer->userData = std::make_shared<SpecialOfferUserData>(*offer);
            // An offer without products of its own, such as one with segments, takes those kept in
            // its user data. If there are none either, it stays without until
            // SegmentSelector::offerModel() chooses.
            if (offer->productNames().empty()) offer->initProductNames(offer->userData->productsName());
            offer->userData->update();
        } catch (const std::exception& fault) {
            DebugConsole::log("Failed to create model from specialOffers parameter: " + offer->name,
                              LogType::Error);
            DebugConsole::log(fault);
            // A failed entry stays in the list as null, so positions match the parameters: of
            // three entries with a faulty second one, the list holds a model, null and a model.
            // Whoever receives it must expect nulls.
            offer = nullptr;
        }
        all.push_back(std::move(offer));
    }
    return all;
}

void SpecialOfferLoader::parse(const GameParametersCollection& data, SpecialOfferModel& offer) {
    constexpr const char* noDate = "2000-01-01"; // isn't one either
    // Read first, so that parseAnswer() can name the offer in the log if a later field throws.
    offer.name = data.getString(nameKey);
    offer.popupName = data.getString(popupNameKey);
    offer.segments = parseSegmentsNames(data[segmentsNamesKey]);
    offer.initProductNames(parseProductsNames(data[productsNamesKey]));
    offer.modifications = data[modificationsNamesKey].toJson();
    // Anything but an array is replaced by an empty one, so later code can rely on the kind.
    if (!offer.modifications.isArray()) offer.modifications = JSONArray();
    offer.startDateTime = TimeUtils::parseMySQLDateTime(data.getString(startDateTimeKey, noDate));
    offer.endDateTime = TimeUtils::parseMySQLDateTime(data.getString(endDateTimeKey, noDate));
    offer.durationSeconds = data.getInt(durationSecondsKey);
    offer.requiredLevel = data.getInt(requiredLevelKey);
    // A missing key keeps the value that the model starts with.
    offer.untilLevel = data.getInt(untilLevelKey, offer.untilLevel);
    // A text that isn't in the table doesn't fail but becomes ThreeProducts; the period below
    // becomes Once in the same way.
    offer.type = parseType(data.getString(typeKey));
    offer.generic = data.getBool(isGenericKey);
    offer.onlyForNotPurchaser = data.getBool(purchaserKey);
    offer.greedyOffer = data.getBool(greedyOfferKey);
    offer.title = data.getString(titleKey);
    offer.description = data.getString(descriptionKey);
    offer.offerPeriodicType = parsePeriodic(data.getString(periodicKey));
    offer.discount = data.getInt(discountKey);
    offer.cooldown = data.getInt(cooldownKey);
    offer.customSettings = data[customSettingsKey].toJson();
}

// Keeps the order, which matters: the first product is the one that SpecialOfferIcon pictures and
// GenericSpecialOfferPopup sells. An empty full price name is allowed, and that popup then leaves
// the full price out.
std::vector<OfferedProduct> SpecialOfferLoader::parseProductsNames(const GameParametersCollection& products) {
    std::vector<OfferedProduct> all;
    for (int i = 0; i < products.count(); ++i)
        all.push_back(
            {products[i].getString(productNameKey), products[i].getString(fullPriceProductNameKey)});
    return all;
}

// The order is kept here as well, because SegmentSelector::getSegment() takes the first segment
// that fits and falls back to the first of all. A pair of limits that are both 0 doesn't restrict
// anything there.
std::vector<Segment> SpecialOfferLoader::parseSegmentsNames(const GameParametersCollection& segments) {
    std::vector<Segment> all;
    for (int i = 0; i < segments.count(); ++i) {
        auto data = segments[i];
        // The texts of the keys must match the parameters letter for letter, "Pursch" included,
        // though the fields are spelled differently.
        all.push_back({.productNames = parseProductsNames(data[productsNamesKey]),
                       .minPurchasesCount = data.getInt("minPurchasesCount"),
                       .minPurchCount = data.getInt("minPurschCount"),
                       .maxPurchCount = data.getInt("maxPurschCount"),
                       .minLastPurchase = data.getInt("minLastPurschase"),
                       .maxLastPurchase = data.getInt("maxLastPurschase"),
                       .minMaxBill = data.getFloat("minMaxBill"),
                       .maxMaxBill = data.getFloat("maxMaxBill"),
                       .minAvgBill = data.getFloat("minAvgBill"),
                       .maxAvgBill = data.getFloat("maxAvgBill"),
                       .minLvl = data.getInt("minLvl"),
                       .maxLvl = data.getInt("maxLvl")});
    }
    return all;
}

OfferType SpecialOfferLoader::parseType(const std::string& text) { return valueOf(types, text); }
PeriodicType SpecialOfferLoader::parsePeriodic(const std::string& text) { return valueOf(periods, text); }
// Gives back the text for a listed value: "oneshot" comes back unchanged, while an unlisted text
// has become ThreeProducts on the way in and comes back as "special".
std::string SpecialOfferLoader::nameOf(OfferType type) { return textOf(types, type); }
std::string SpecialOfferLoader::nameOf(PeriodicType periodic) { return textOf(periods, periodic); }

}
