#include "data/profile/UserProfileServerStatController.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/registry/ComponentProvider.h"

namespace game {

void UserProfileServerStatController::Initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::Initialize(std::move(profile));
    auto servers = D::I<IServerApiManager>();
    if (auto session = servers ? servers->GetServerApi<IAuthorizationServerApi>() : nullptr)
        session->LoginSuccessCompletedEvent().add({this, &UserProfileServerStatController::UpdateStats});
}

void UserProfileServerStatController::UpdateStats(const JSONNode& data) {
    if (!_userProfile) return; // the next log-in brings it again
    if (!data.Count()) return; // the session was open before
    auto& profile = *_userProfile;
    auto take = [&]<class T>(const char* key, void (AbstractUserProfileProvider::*set)(T)) {
        if (JSON::IsNull(data, key)) return;
        std::decay_t<T> value{};
        ProfileJson::Read(data[key], value);
        (profile.*set)(value);
    };
    using Profile = AbstractUserProfileProvider;
    profile.SetLastPurchase(UserProfileModel::LAST_PURCHASE_UNKNOWN);
    profile.SetLastPurchaseDateTime(NO_DATE);
    take("purchaseCnt", &Profile::SetAmountProductsBuy);
    take("purchaseSum", &Profile::SetAmountMoneySpentUsd);
    take("maxPriceUsd", &Profile::SetMaxOrderValue);
    take("lastPurchase", &Profile::SetLastPurchase);
    take("showAds", &Profile::SetShowAds);
    take("showInterstitialAds", &Profile::SetShowInterstitialAds);
    take("showBannerAds", &Profile::SetShowBannerAds);
    take("avgPurchaseWeight", &Profile::SetAvgPurchaseWeight);
    take("geo", &Profile::SetGeo);
    if (data["purchases"].IsArray()) take("purchases", &Profile::SetPurchaseModels);
    guarded([&] { take("lastPurchaseDateTime", &Profile::SetLastPurchaseDateTime); }); // may be no date
    DataUpdated.raise();
}

}
