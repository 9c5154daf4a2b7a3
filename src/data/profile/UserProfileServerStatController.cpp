/*
 * Copies the purchase and ad statistics of a log-in answer into the profile. `initialize`
 * subscribes `updateStats` to the log-in event. There the members are parsed and handed to the
 * provider's setters, and `dataUpdated` goes out at the end.
 */
#include "data/profile/UserProfileServerStatController.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(UserProfileServerStatController) {
    d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
}

void UserProfileServerStatController::initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::initialize(std::move(profile));
    if (auto session = serverApi<IAuthorizationServerApi>())
        session->loginSuccessCompletedEvent().add({this, &UserProfileServerStatController::updateStats});
}

void UserProfileServerStatController::updateStats(const JSONNode& data) {
    if (!userProfile_) return; // the next log-in brings it again
    // An empty answer must stop here, or the reset below would wipe the last purchase.
    if (!data.count()) return; // the session was open before
    auto& profile = *userProfile_;
    // The type to parse is deduced from the setter's parameter.
    auto take = [&]<class T>(const char* key, void (AbstractUserProfileProvider::*set)(T)) {
        if (JSON::isNull(data, key)) return;
        std::decay_t<T> value{};
        ProfileJson::read(data[key], value);
        (profile.*set)(value);
    };
    using Profile = AbstractUserProfileProvider;
    // Must precede the takes: an answer with a purchaseCnt of 3 but no lastPurchase leaves -1, not
    // the days from an earlier log-in.
    profile.setLastPurchase(UserProfileModel::lastPurchaseUnknown);
    profile.setLastPurchaseDateTime(noDate);
    take("purchaseCnt", &Profile::setAmountProductsBuy);
    take("purchaseSum", &Profile::setAmountMoneySpentUsd);
    take("maxPriceUsd", &Profile::setMaxOrderValue);
    take("lastPurchase", &Profile::setLastPurchase);
    take("showAds", &Profile::setShowAds);
    take("showInterstitialAds", &Profile::setShowInterstitialAds);
    take("showBannerAds", &Profile::setShowBannerAds);
    take("avgPurchaseWeight", &Profile::setAvgPurchaseWeight);
    take("geo", &Profile::setGeo);
    if (data["purchases"].isArray()) take("purchases", &Profile::setPurchaseModels);
    // Last and guarded, so that a text that is no date leaves `noDate` and `dataUpdated` is still
    // raised.
    guarded([&] { take("lastPurchaseDateTime", &Profile::setLastPurchaseDateTime); }); // may be no date
    dataUpdated.raise();
}

}
