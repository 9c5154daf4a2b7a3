// The one way to the player's profile.
//
//   auto profile = UserProfileController::Instance()->UserProfile();
//   profile->SetShowInterstitialAds(false);
//   profile->SaveUserProfile();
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

    virtual void LoadUserProfile() = 0;
    virtual void SaveUserProfile() = 0;
    bool ModelLoaded() const { return isLoaded_; }
    Event<> UserProfileDataLoaded;
    Event<> LevelDataAdded; // an attempt at a level has ended

    float AmountMoneySpentUsd() const { return model_->AmountMoneySpentUsd; }
    float MaxOrderValue() const { return model_->maxPriceUsd; }
    int AmountProductsBuy() const { return model_->AmountProductsBuy; }
    float AverageOrderValue() const; // 0 without a purchase
    float AvgPurchaseWeight() const { return model_->AvgPurchaseWeight; }
    int LastPurchase() const { return model_->LastPurchase; }
    DateTime LastPurchaseDateTime() const { return model_->LastPurchaseDateTime; }
    bool IsPurchaser() const { return model_->IsPurchaser(); }
    bool IsOrganic() const { return model_->IsOrganic; }
    DateTime AppInstallDate() const { return model_->AppInstallDate; }
    int LastEnter() const { return model_->LastEnter; }
    const std::string& Geo() const { return model_->Geo; }
    bool ShowAds() const { return model_->ShowAds; }
    bool ShowInterstitialAds() const { return model_->ShowInterstitialAds; }
    bool ShowBannerAds() const { return model_->ShowBannerAds; }
    int MaximalWonLevel() const { return model_->maximalWonLevel; }
    std::string FocusGroupId() const; // the build's as long as there is none
    FocusGroupInfo FocusGroup() const;
    bool QuestFocusGroupChangeAllowed() const { return model_->questFocusGroupChangeAllowed; }
    const std::string& higherUserAppVersion() const { return model_->higherUserAppVersion; }
    std::vector<UserLevelModel> WinLevelModelsInCurrentSession() const;

    void SetAmountMoneySpentUsd(float value) { set(&UserProfileModel::AmountMoneySpentUsd, value); }
    void SetMaxOrderValue(float value) { set(&UserProfileModel::maxPriceUsd, value); }
    void SetAmountProductsBuy(int value) { set(&UserProfileModel::AmountProductsBuy, value); }
    void SetAvgPurchaseWeight(float value) { set(&UserProfileModel::AvgPurchaseWeight, value); }
    void SetLastPurchase(int value) { set(&UserProfileModel::LastPurchase, value); }
    void SetLastPurchaseDateTime(DateTime value) { set(&UserProfileModel::LastPurchaseDateTime, value); }
    void SetPurchaseModels(std::vector<PurchaseModel> value) {
        set(&UserProfileModel::PurchaseModels, value);
    }
    void SetGeo(std::string value) { set(&UserProfileModel::Geo, value); }
    void SetShowAds(bool value) { set(&UserProfileModel::ShowAds, value); }
    void SetShowInterstitialAds(bool value) { set(&UserProfileModel::ShowInterstitialAds, value); }
    void SetShowBannerAds(bool value) { set(&UserProfileModel::ShowBannerAds, value); }
    void SetMaximalWonLevel(int value) { set(&UserProfileModel::maximalWonLevel, value); }
    void SetFocusGroupId(std::string value) { set(&UserProfileModel::focusGroupId, value); }
    void SetFocusGroup(FocusGroupInfo value) { set(&UserProfileModel::currentFocusGroupInfo, value); }
    void SetQuestFocusGroupChangeAllowed(bool value) {
        set(&UserProfileModel::questFocusGroupChangeAllowed, value);
    }
    void SetHigherUserAppVersion(std::string value) { set(&UserProfileModel::higherUserAppVersion, value); }

    // Once the profile is loaded these may be changed; they are there before, too, but what is added then is lost.
    std::map<std::string, std::string>& SocialNetworkIds() { return model_->SocialNetworkIds; }
    std::vector<UserLevelModel>& LevelModels() { return model_->LevelModels; }
    std::vector<UserSessionModel>& SessionModels() { return model_->SessionModels; }
    const std::vector<PurchaseModel>& PurchaseModels() const { return model_->PurchaseModels; }
    std::vector<AdvertismentModel>& AdvertisementModels() { return model_->AdvertismentModels; }
    std::vector<AdvertismentModel>& AdvertisementVisitModel() { return model_->AdvertismentVisitModels; }

protected:
    explicit AbstractUserProfileProvider(std::shared_ptr<UserProfileModel> model)
        : model_(std::move(model)) {}
    void finishLoading();

    const std::shared_ptr<UserProfileModel> model_; // of a new player until the stored one is read into it

private:
    template<class T> void set(T UserProfileModel::*field, std::type_identity_t<T> value) {
        if (isLoaded_)
            (*model_).*field = std::move(value);
        else
            early_.push_back([=, this] { (*model_).*field = value; });
    }

    bool isLoaded_ = false;
    std::vector<std::function<void()>> early_; // what was set before
};

}
