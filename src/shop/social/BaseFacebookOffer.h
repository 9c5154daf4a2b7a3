// A gift for something that the player does in a social network, once. Until then it has an icon beside the island: in five
// sessions at most, once its window was open, and not in the three after a "not now".
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/Service.h"
#include "data/parameters/GameParametersCollection.h"
#include "data/products/ProductModel.h"
#include "lobby/panels/BaseLobbyIcon.h"
#include "ui/bundles/AssetReference.h"
#include "ui/popups/Popup.h"

namespace game {

class BaseFacebookOffer : public std::enable_shared_from_this<BaseFacebookOffer> {
public:
    static constexpr int doNotShowIconInNextSessions = 3, showIconInNextSessions = 5;
    static constexpr const char *levelStartFromParam = "levelStartFrom", *productNameParam = "product",
                                *sessionCountPref = "sessions",
                                *sessionShowIconInNextSessionsPref = "show_ses", *rewardPopup = "RewardPopup",
                                *noInternetPopup = "NoInternetPopup";

    BaseFacebookOffer(std::string name, const GameParametersCollection& parameters);
    virtual ~BaseFacebookOffer() = default;

    const std::string& name() const { return name_; }
    const std::shared_ptr<ProductModel>& product() const { return product_; } // null: it can't begin
    bool isOfferActive() const { return isOfferActive_; }
    bool offerCompleted() const;
    int sessionCounter() const;     // still to skip
    int showSessionCounter() const; // with an icon that are left; -1: they don't count yet
    void setSessionCounter(int sessions) { setPref(sessionCountPref, sessions); }
    void setShowSessionCounter(int sessions) { setPref(sessionShowIconInNextSessionsPref, sessions); }

    virtual bool conditionsAreMet(int userLevel) const;
    virtual void startOffer();
    void stopOffer(); // for ever
    virtual void hideIcon();
    virtual void giveReward(); // as the lobby's next step
    virtual void onLobby();
    void notNowAction();
    void startCountSessions();
    static bool openUnlessOffline(const std::string& popupName, Action<Ref<Popup>> opened); // else it says so

    Event<> onOfferCompleted;

protected:
    virtual void onRewardReceived() {}

private:
    void addIcon();
    void lobbyButtonAction();
    void openRewardPopup(const Action<>& done);
    int pref(const std::string& key) const;
    void setPref(const std::string& key, int value);

    const std::string name_;
    const int levelStartFrom_;
    const std::string mainPopupName_;
    std::shared_ptr<ProductModel> product_;
    AssetReference iconRef_;
    Ref<BaseLobbyIcon> icon_;
    int iconShowCounter_ = 0; // in this run of the game
    bool isOfferActive_ = false, rewarding_ = false;
};

}
