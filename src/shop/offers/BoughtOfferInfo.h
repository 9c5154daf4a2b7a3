// How a run of an offer went: what the player has bought in it.
#pragma once

#include "shop/offers/OfferModel.h"

namespace game {

struct BoughtOfferProductInfo {
    std::shared_ptr<OfferProduct> product;
    int64_t boughtTimeStamp = 0; // Unix time
};

struct BoughtOfferInfo {
    std::shared_ptr<OfferModel> offerModel;
    std::vector<BoughtOfferProductInfo> boughtProducts = {};

    bool wasBought() const { return !boughtProducts.empty(); }
    int64_t latestBoughtTimeStamp() const { // 0: nothing was bought
        int64_t latest = 0;
        for (auto& one : boughtProducts) latest = std::max(latest, one.boughtTimeStamp);
        return latest;
    }
};

}
