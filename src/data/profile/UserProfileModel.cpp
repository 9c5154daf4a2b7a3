#include "data/profile/UserProfileModel.h"

namespace game {

template<class Visit> void UserProfileModel::fields(Visit visit) {
    visit("Id", Id);
    visit("AmountMoneySpend", AmountMoneySpend);
    visit("AmountMoneySpentUsd", AmountMoneySpentUsd);
    visit("AmountProductsBuy", AmountProductsBuy);
    visit("AvgPurchaseWeight", AvgPurchaseWeight);
    visit("LastPurchase", LastPurchase);
    visit("LastPurchaseDateTime", LastPurchaseDateTime);
    visit("IsOrganic", IsOrganic);
    visit("AppInstallDate", AppInstallDate);
    visit("SocialNetworkIds", SocialNetworkIds);
    visit("LevelModels", LevelModels);
    visit("SessionModels", SessionModels);
    visit("PurchaseModels", PurchaseModels);
    visit("AdvertismentModels", AdvertismentModels);
    visit("AdvertismentVisitModels", AdvertismentVisitModels);
    visit("ShowAds", ShowAds);
    visit("ShowInterstitialAds", ShowInterstitialAds);
    visit("ShowBannerAds", ShowBannerAds);
    visit("LastEnter", LastEnter);
    visit("maximalWonLevel", maximalWonLevel);
    visit("focusGroupId", focusGroupId);
    visit("questFocusGroupChangeAllowed", questFocusGroupChangeAllowed);
    visit("currentFocusGroupInfo", currentFocusGroupInfo);
    visit("higherUserAppVersion", higherUserAppVersion);
    visit("maxPriceUsd", maxPriceUsd);
    visit("geo", Geo);
}

void UserProfileModel::Read(const JSONNode& json) {
    fields([&](const char* key, auto& field) {
        try {
            if (!JSON::IsNull(json, key)) ProfileJson::Read(json[key], field);
        } catch (const BadValue&) {
        }
    });
}

JSONNode UserProfileModel::Write() {
    JSONClass json;
    fields([&](const char* key, auto& field) {
        if (JSONNode member = ProfileJson::Write(field); member != nullptr) json[key] = member;
    });
    return json;
}

}
