// A sale for a limited time that stands beside the chain of common offers, as the parameter "specialOffers" defines it:
//
//   {"name": "rainy_day", "popupName": "SpecialOffers/OneSpecial", "productNames": [{"product": "rainy_day", "fullPriceProduct":
//    "gold_pack_3"}], "startDateTime": "2020-01-01 00:00:00", "endDateTime": "2099-01-01 00:00:00", "durationSeconds": 86400}
//
// SpecialOfferLoader reads it and says what each key means. How far the player is with it stands in its user data.
#pragma once

#include "core/util/Pairs.h"
#include "data/parameters/GameParametersCollection.h"
#include "data/products/ProductModel.h"

namespace game {

class SpecialOfferUserData;

// What is sold, and whose price it would have without the offer.
using OfferedProduct = GenericPairClass<std::string, std::string>;

// The products for one kind of player. A range from 0 to 0 fits everybody, and -1 is no upper bound.
struct Segment {
    std::vector<OfferedProduct> productNames;
    int minPurchasesCount = 0; // 0: who has never bought, 1: who has once, more: who has as often or more
    int minPurchCount = 0, maxPurchCount = 0;
    int minLastPurchase = 0, maxLastPurchase = 0; // days ago
    float minMaxBill = 0, maxMaxBill = 0;         // the highest payment, in dollars
    float minAvgBill = 0, maxAvgBill = 0;         // the average one
    int minLvl = 0, maxLvl = 0;                   // won levels
};

class SpecialOfferModel {
public:
    enum class OfferType { ThreeProducts, OneProduct, OneShot };
    enum class OfferPeriodicType { Once, Day, GameStart }; // when its popup opens by itself

    SpecialOfferModel();
    ~SpecialOfferModel();

    std::string name, popupName;
    std::vector<Segment> segments;
    DateTime startDateTime, endDateTime;                                 // local times
    int durationSeconds = 0;                                             // of one run
    int requiredLevel = 0, untilLevel = std::numeric_limits<int>::max(); // the latter 0: no bound
    OfferType type{};
    bool generic = false; // any item of the lobby may choose it
    std::string title, description;
    bool onlyForNotPurchaser = false;
    bool greedyOffer = false; // while it runs no other greedy one does, nor the chain
    JSONNode modifications;   // a list: what the product gives in place of its own goods
    OfferPeriodicType offerPeriodicType{};
    int discount = 0; // percent
    int cooldown = 0; // seconds from the end of a run to the next one; 0: there is only one
    JSONNode customSettings;
    std::shared_ptr<SpecialOfferUserData> userData; // null until the loader has read all

    const std::vector<OfferedProduct>& productNames() const { return productNames_; }
    void setProductNames(std::vector<OfferedProduct> products); // also stores them for this player
    void initProductNames(std::vector<OfferedProduct> products) { productNames_ = std::move(products); }

    bool isActive() const;   // its time runs
    bool canBeShown() const; // else only a newer game has its texts and pictures
    // All that it sells, and would sell to others, has a price now: in money, or for what no store has, in gold.
    bool areAllPricesLoaded() const;
    bool isForSale() const;                               // and the store is open
    bool isPopupOpened() const { return isPopupOpened_; } // in this run of the game, for one of GameStart
    void setStartedOffer();
    UDModifications getModifications() const; // those of `modifications`; throws when one can't be read
    JSONNode toJson() const;                  // what outlives the parameters, see SpecialOfferManager

private:
    bool hasPrice(const std::string& productName) const;

    std::vector<OfferedProduct> productNames_;
    mutable std::set<std::string> withoutPrice_; // that the log knows of
    bool isPopupOpened_ = false;
};

}
