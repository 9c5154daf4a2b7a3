/*
 * Loads and saves the profile through one table of JSON keys. `read` and `write` each hand a
 * visitor to `fields`, which calls it with a key and a reference to the member. Reading merges the
 * document into what the model already holds.
 */
#include "data/profile/UserProfileModel.h"

namespace game {

// A changed key leaves the value in saved profiles unread.
template<class Visit> void UserProfileModel::fields(Visit visit) {
    visit("Id", id);
    visit("AmountMoneySpend", amountMoneySpend);
    visit("AmountMoneySpentUsd", amountMoneySpentUsd);
    visit("AmountProductsBuy", amountProductsBuy);
    visit("AvgPurchaseWeight", avgPurchaseWeight);
    visit("LastPurchase", lastPurchase);
    visit("LastPurchaseDateTime", lastPurchaseDateTime);
    visit("IsOrganic", isOrganic);
    visit("AppInstallDate", appInstallDate);
    visit("SocialNetworkIds", socialNetworkIds);
    visit("LevelModels", levelModels);
    visit("SessionModels", sessionModels);
    visit("PurchaseModels", purchaseModels);
    visit("AdvertismentModels", advertismentModels);
    visit("AdvertismentVisitModels", advertismentVisitModels);
    visit("ShowAds", showAds);
    visit("ShowInterstitialAds", showInterstitialAds);
    visit("ShowBannerAds", showBannerAds);
    visit("LastEnter", lastEnter);
    visit("maximalWonLevel", maximalWonLevel);
    visit("focusGroupId", focusGroupId);
    visit("questFocusGroupChangeAllowed", questFocusGroupChangeAllowed);
    visit("currentFocusGroupInfo", currentFocusGroupInfo);
    visit("higherUserAppVersion", higherUserAppVersion);
    visit("maxPriceUsd", maxPriceUsd);
    visit("geo", geo);
}

// Sessions, ads, focus group and install date outlive the change of player.
void UserProfileModel::forgetPlayer() {
    amountMoneySpend = amountMoneySpentUsd = maxPriceUsd = avgPurchaseWeight = 0;
    amountProductsBuy = maximalWonLevel = 0;
    lastPurchase = lastPurchaseUnknown;
    lastPurchaseDateTime = noDate;
    purchaseModels.clear();
    levelModels.clear();
    socialNetworkIds.clear();
}

void UserProfileModel::read(const JSONNode& json) {
    fields([&](const char* key, auto& field) {
        // The try is inside the visitor, so a bad value costs one member and the rest is still
        // read.
        try {
            if (!JSON::isNull(json, key)) ProfileJson::read(json[key], field);
        } catch (const BadValue&) {
        }
    });
    // With 0 days `isPurchaser` would hold for a player who bought nothing, since 0 is not -1 and
    // is below 21.
    if (!amountProductsBuy) lastPurchase = lastPurchaseUnknown; // older profiles begin with 0
}

JSONNode UserProfileModel::write() {
    JSONClass json;
    fields([&](const char* key, auto& field) {
        if (JSONNode member = ProfileJson::write(field); member != nullptr) json[key] = member;
    });
    return json;
}

}
