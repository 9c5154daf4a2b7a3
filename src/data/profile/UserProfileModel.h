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
    static constexpr int lastPurchaseUnknown = -1, isPurchaserTimeout = 21;

    virtual ~UserProfileModel() = default;

    int id = 0;
    float amountMoneySpend = 0; // only kept
    float amountMoneySpentUsd = 0, maxPriceUsd = 0, avgPurchaseWeight = 0;
    int amountProductsBuy = 0;
    int lastPurchase = lastPurchaseUnknown; // days ago
    DateTime lastPurchaseDateTime = noDate;
    std::vector<PurchaseModel> purchaseModels;
    bool isOrganic = true;
    DateTime appInstallDate = DateTimeProvider::utcNow();
    int64_t lastEnter = TimeUtils::getUnixTimeStamp(); // when the profile was made
    std::string geo;
    std::map<std::string, std::string> socialNetworkIds; // by the network's tag
    std::vector<UserLevelModel> levelModels;             // oldest first, as all lists
    std::vector<UserSessionModel> sessionModels;
    bool showAds = false, showInterstitialAds = false, showBannerAds = false;
    std::vector<AdvertismentModel> advertismentModels, advertismentVisitModels;
    int maximalWonLevel = 0;
    std::string focusGroupId; // empty: the build's
    std::optional<FocusGroupInfo> currentFocusGroupInfo;
    bool questFocusGroupChangeAllowed = true;
    std::string higherUserAppVersion = Device::appVersion(); // the highest that was seen

    bool isPurchaser() const {
        return lastPurchase != lastPurchaseUnknown && lastPurchase < isPurchaserTimeout;
    }

    virtual void forgetPlayer(); // somebody else plays on this device now

    virtual void read(const JSONNode& json); // what can't be read keeps its value
    virtual JSONNode write();

private:
    template<class Visit> void fields(Visit visit);
};

}
