// How often offers come: all kinds of them ask here before they open something, and tell it afterwards.
//
//   if (OfferPace::canBuy(products) && pace->mayOpen(isNew)) …   then, when its window is there: pace->opened("cellar", isNew)
//
// One opens by itself in a visit. Between two that the player hasn't seen yet lie twenty hours. Beside the island there is one
// button for the chain of offers, which has one at a time, and one for all others, which take turns.
#pragma once

#include "core/ports/IPersistentPrefs.h"
#include "core/ports/IStartService.h"
#include "core/registry/Service.h"
#include "data/products/ProductModel.h"

namespace game {

class OfferPace : public IStartService, public std::enable_shared_from_this<OfferPace> {
public:
    static constexpr int64_t newOnesApart = 20 * 3600; // seconds
    static constexpr const char *newestPref = "offers.newest", *buttonPref = "offers.button";

    // All of them are for sale, and the store has told what they cost.
    static bool canBuy(const std::vector<std::shared_ptr<ProductModel>>& products);

    // By itself. What the player opens needs no leave.
    bool mayOpen(bool isNew) const;
    void opened(const std::string& offer, bool isNew);
    Event<std::string, bool> offerOpened; // likewise

    // For who isn't of the chain. The button is free, or this offer's own.
    bool mayHaveButton(const std::string& offer) const;
    void takeButton(const std::string& offer, int64_t until); // Unix time: the end of its run
    void leaveButton(const std::string& offer);               // before that

    void make() override;
    static void describe(Describe<OfferPace>&);

private:
    bool hasOpened_ = false; // in this visit
};

}
