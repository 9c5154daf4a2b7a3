// What the game knows of the player besides the progress: purchases, ads, focus group, and how they played.
//
// A product that knows more derives its own, with a Read and a Write that call these first.
#pragma once

#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/profile/AdvertismentModel.h"
#include "data/profile/FocusGroupInfo.h"
#include "data/profile/PurchaseModel.h"
#include "data/profile/UserLevelModel.h"
#include "engine/device/Device.h"

namespace game {

class UserProfileModel {
public:
    static constexpr int LAST_PURCHASE_UNKNOWN = -1, IS_PURCHASER_TIMEOUT = 21;

    virtual ~UserProfileModel() = default;

    int Id = 0;
    float AmountMoneySpend = 0; // only kept
    float AmountMoneySpentUsd = 0, maxPriceUsd = 0, AvgPurchaseWeight = 0;
    int AmountProductsBuy = 0;
    int LastPurchase = 0;
    DateTime LastPurchaseDateTime = NO_DATE;
    std::vector<PurchaseModel> PurchaseModels;
    bool IsOrganic = true;
    DateTime AppInstallDate = DateTimeProvider::UtcNow();
    int LastEnter = TimeUtils::GetUnixTimeStamp(); // when the profile was made
    std::string Geo;
    std::map<std::string, std::string> SocialNetworkIds; // by the network's tag
    std::vector<UserLevelModel> LevelModels;             // oldest first, as all lists
    std::vector<UserSessionModel> SessionModels;
    bool ShowAds = false, ShowInterstitialAds = false, ShowBannerAds = false;
    std::vector<AdvertismentModel> AdvertismentModels, AdvertismentVisitModels;
    int maximalWonLevel = 0;
    std::string focusGroupId; // empty: the build's
    std::optional<FocusGroupInfo> currentFocusGroupInfo;
    bool questFocusGroupChangeAllowed = true;
    std::string higherUserAppVersion = Device::appVersion(); // the highest that was seen

    bool IsPurchaser() const {
        return LastPurchase != LAST_PURCHASE_UNKNOWN && LastPurchase < IS_PURCHASER_TIMEOUT;
    }

    virtual void Read(const JSONNode& json); // what can't be read keeps its value
    virtual JSONNode Write();

private:
    template<class Visit> void fields(Visit visit);
};

}
