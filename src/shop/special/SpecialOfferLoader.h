// Reads special offers: those of the parameter "specialOffers", each time when the parameters change, and others that come in
// the same form.
//
// Times are local ones, "2026-12-20 00:00:00". "type" is "oneProduct", "oneshot" or anything else for several products.
// "periodic" says when the popup opens by itself: "Once" in the life of the offer, each "Day", or with each "GameStart".
#pragma once

#include "shop/special/SpecialOfferModel.h"

namespace game {

class SpecialOfferLoader : public std::enable_shared_from_this<SpecialOfferLoader> {
public:
    using Offers = std::vector<std::shared_ptr<SpecialOfferModel>>;

    static constexpr const char *specialOffersKey = "specialOffers", *nameKey = "name",
                                *popupNameKey = "popupName", *segmentsNamesKey = "segments",
                                *productsNamesKey = "productNames", *productNameKey = "product",
                                *fullPriceProductNameKey = "fullPriceProduct",
                                *modificationsNamesKey = "modifications", *startDateTimeKey = "startDateTime",
                                *endDateTimeKey = "endDateTime", *durationSecondsKey = "durationSeconds",
                                *requiredLevelKey = "requiredLevel", *untilLevelKey = "untilLevel",
                                *typeKey = "type", *isGenericKey = "generic",
                                *purchaserKey = "onlyForNotPurchaser", *greedyOfferKey = "greedy",
                                *titleKey = "title", *descriptionKey = "description",
                                *periodicKey = "periodic", *discountKey = "discount",
                                *cooldownKey = "cooldown", *customSettingsKey = "customSettings";

    void load(); // now, and whenever the parameters change
    void read(); // once more
    Event<Offers> specialOffersLoaded;

    // Absent ones in the place of those that can't be read; the log says why.
    static Offers offerModelsFromJson(const JSONNode& offers) {
        return parseAnswer(GameParametersCollection(offers));
    }
    static Offers parseAnswer(const GameParametersCollection& offers);
    static std::vector<Segment> parseSegmentsNames(const GameParametersCollection& segments);
    static std::vector<OfferedProduct> parseProductsNames(const GameParametersCollection& products);
    static SpecialOfferModel::OfferType parseType(const std::string& text);
    static SpecialOfferModel::OfferPeriodicType parsePeriodic(const std::string& text);
    static std::string nameOf(SpecialOfferModel::OfferType type);
    static std::string nameOf(SpecialOfferModel::OfferPeriodicType periodic);

private:
    static void parse(const GameParametersCollection& data, SpecialOfferModel& offer);
};

}
