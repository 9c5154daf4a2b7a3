// Knows all special offers by their names: those of the game's parameters, and others that somebody has added, such as a link.
// A service of the whole program.
#pragma once

#include "core/ports/IStartService.h"
#include "engine/base/OrderedMap.h"
#include "goods/billing/PurchaseJournal.h"
#include "lobby/ports/IOfferController.h"
#include "shop/special/SpecialOfferLoader.h"

namespace game {

class SpecialOfferManager : public IStartService,
                            public ISpecialOfferManager,
                            public std::enable_shared_from_this<SpecialOfferManager> {
public:
    using Offer = std::shared_ptr<SpecialOfferModel>;

    // Of this device: the copies of those that were added.
    static constexpr const char* specialOfferPref = "special_";

    std::string wantedOffer; // the player has come for it by a link, and hasn't seen it yet

    ~SpecialOfferManager() override;

    Offer getSpecialOffer(const std::string& specialOfferName) const; // null when there is none
    std::vector<Offer> getAllSpecialOffers() const; // in the order in which they came, as all lists
    const std::vector<Offer>& getGenericSpecialOffers() const { return genericOffers_; }
    Offer getAvailableGenericSpecialOffer() const;
    bool isAnyOtherOfferActive(const std::string& offerName) const; // a greedy one
    bool commonOfferManagerDisableRequired() const override;

    // The one that came first under a name stays. A saved one comes again with each start until its end date.
    void addSpecialOffer(const Offer& specialOffer, bool saveInPrefs);

    void make() override;
    void onDataLoaded() override;
    void onNewProgress() override { specialOfferDownloader_->read(); }
    static void describe(Describe<SpecialOfferManager>&);

private:
    void onOffersLoaded(const SpecialOfferLoader::Offers& downloadedOffers);
    void updateAll(); // what the player's other devices, the clock or a late purchase have changed
    void loadFromPrefs();
    void saveOfferSettings(const SpecialOfferModel& offer);
    void deleteOfferSettings(const std::string& name);
    static JSONNode getOfferSettings();
    static void storeOfferSettings(const JSONNode& settings);

    OrderedMap<std::string, Offer> specialOffers_;
    std::vector<Offer> genericOffers_;
    std::shared_ptr<SpecialOfferLoader> specialOfferDownloader_ = std::make_shared<SpecialOfferLoader>();
};

}
