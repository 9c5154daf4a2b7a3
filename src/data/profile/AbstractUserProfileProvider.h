// The one way to the player's profile.
//
//   auto profile = UserProfileController::instance()->userProfile();
//   profile->setShowInterstitialAds(false);
//   profile->saveUserProfile();
//
// Before it is loaded it reads as that of a new player. What is set meanwhile is laid over the loaded one. Nothing is
// kept without a save. Main thread only.
#pragma once

#include "data/profile/UserProfileModel.h"
#include "engine/base/Event.h"

namespace game {

class AbstractUserProfileProvider {
public:
    virtual ~AbstractUserProfileProvider() = default;

    virtual void loadUserProfile() = 0;
    virtual void saveUserProfile() = 0;
    bool modelLoaded() const { return isLoaded_; }
    Event<> userProfileDataLoaded;
    Event<> levelDataAdded; // an attempt at a level has ended

    float amountMoneySpentUsd() const { return model_->amountMoneySpentUsd; }
    float maxOrderValue() const { return model_->maxPriceUsd; }
    int amountProductsBuy() const { return model_->amountProductsBuy; }
    float averageOrderValue() const; // 0 without a purchase
    float avgPurchaseWeight() const { return model_->avgPurchaseWeight; }
    int lastPurchase() const { return model_->lastPurchase; }
    DateTime lastPurchaseDateTime() const { return model_->lastPurchaseDateTime; }
    bool isPurchaser() const { return model_->isPurchaser(); }
    bool isOrganic() const { return model_->isOrganic; }
    DateTime appInstallDate() const { return model_->appInstallDate; }
    int64_t lastEnter() const { return model_->lastEnter; }
    const std::string& geo() const { return model_->geo; }
    bool showAds() const { return model_->showAds; }
    bool showInterstitialAds() const { return model_->showInterstitialAds; }
    bool showBannerAds() const { return model_->showBannerAds; }
    int maximalWonLevel() const { return model_->maximalWonLevel; }
    std::string focusGroupId() const; // the build's as long as there is none
    FocusGroupInfo focusGroup() const;
    bool questFocusGroupChangeAllowed() const { return model_->questFocusGroupChangeAllowed; }
    const std::string& higherUserAppVersion() const { return model_->higherUserAppVersion; }
    std::vector<UserLevelModel> winLevelModelsInCurrentSession() const;

    void setAmountMoneySpentUsd(float value) { set(&UserProfileModel::amountMoneySpentUsd, value); }
    void setMaxOrderValue(float value) { set(&UserProfileModel::maxPriceUsd, value); }
    void setAmountProductsBuy(int value) { set(&UserProfileModel::amountProductsBuy, value); }
    void setAvgPurchaseWeight(float value) { set(&UserProfileModel::avgPurchaseWeight, value); }
    void setLastPurchase(int value) { set(&UserProfileModel::lastPurchase, value); }
    void setLastPurchaseDateTime(DateTime value) { set(&UserProfileModel::lastPurchaseDateTime, value); }
    void setPurchaseModels(std::vector<PurchaseModel> value) {
        set(&UserProfileModel::purchaseModels, value);
    }
    void setGeo(std::string value) { set(&UserProfileModel::geo, value); }
    void setShowAds(bool value) { set(&UserProfileModel::showAds, value); }
    void setShowInterstitialAds(bool value) { set(&UserProfileModel::showInterstitialAds, value); }
    void setShowBannerAds(bool value) { set(&UserProfileModel::showBannerAds, value); }
    void setMaximalWonLevel(int value) { set(&UserProfileModel::maximalWonLevel, value); }
    void setFocusGroupId(std::string value) { set(&UserProfileModel::focusGroupId, value); }
    void setFocusGroup(FocusGroupInfo value) { set(&UserProfileModel::currentFocusGroupInfo, value); }
    void setQuestFocusGroupChangeAllowed(bool value) {
        set(&UserProfileModel::questFocusGroupChangeAllowed, value);
    }
    void setHigherUserAppVersion(std::string value) { set(&UserProfileModel::higherUserAppVersion, value); }

    void forgetPlayer() {
        setAfterLoadingCompleted([this] { model_->forgetPlayer(); });
    }

    // Once the profile is loaded these may be changed; they are there before, too, but what is added then is lost.
    std::map<std::string, std::string>& socialNetworkIds() { return model_->socialNetworkIds; }
    std::vector<UserLevelModel>& levelModels() { return model_->levelModels; }
    std::vector<UserSessionModel>& sessionModels() { return model_->sessionModels; }
    const std::vector<PurchaseModel>& purchaseModels() const { return model_->purchaseModels; }
    std::vector<AdvertismentModel>& advertisementModels() { return model_->advertismentModels; }
    std::vector<AdvertismentModel>& advertisementVisitModel() { return model_->advertismentVisitModels; }

protected:
    explicit AbstractUserProfileProvider(std::shared_ptr<UserProfileModel> model)
        : model_(std::move(model)) {}
    void finishLoading();
    void setAfterLoadingCompleted(std::function<void()> change); // at once if it is

    const std::shared_ptr<UserProfileModel> model_; // of a new player until the stored one is read into it

private:
    template<class T> void set(T UserProfileModel::*field, std::type_identity_t<T> value) {
        setAfterLoadingCompleted([=, this] { (*model_).*field = value; });
    }

    bool isLoaded_ = false;
    std::vector<std::function<void()>> early_; // what was set before
};

}
