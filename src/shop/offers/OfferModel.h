// An offer of the chain: what it sells, for how long, and what comes after it. content/shipped/offers.json has them all; see
// OfferManager for how they follow one another.
#pragma once

#include "shop/offers/OfferLinkCondition.h"
#include "shop/offers/OfferProductOverride.h"

namespace game {

class OfferModel;
class OfferUserData;

struct OfferLinkModel {
    static constexpr const char* prevOfferOfThisName = "PREV_OFFER_OF_THIS"; // the one that led here last

    std::string nextOfferName;
    int delay = 0; // seconds from the end of one to the start of the other
    std::vector<std::shared_ptr<OfferLinkCondition>> conditions;
    std::weak_ptr<OfferModel> nextOfferModel; // once all are there; none for prevOfferOfThisName

    bool checkConditions(const LinkConditionArgs& args) const;
};

class OfferModel : public GEModel {
public:
    explicit OfferModel(int id = -1, std::string name = {}) : GEModel(id, std::move(name)) {}

    bool isEntry = false; // it may begin the chain
    int duration = 0;     // seconds
    std::string nameLocalizationKey, popupName, buttonName;
    std::vector<std::shared_ptr<OfferProductOverride>> offerProducts;
    std::vector<OfferLinkModel> links; // the first that fits counts

    std::string localizedName() const;
    std::string localizedAbout() const;                                      // the Captain's line
    std::vector<std::shared_ptr<OfferProduct>> currentOfferProducts() const; // empty: it sells nothing now
    std::string popupNameFull() const { return "Offers/" + popupName; }
    std::shared_ptr<OfferUserData> offerUserData() const;

    static void describe(Describe<OfferModel>&);
};

}
