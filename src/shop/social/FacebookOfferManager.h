// The gifts for what players do in social networks, one at a time in a fixed order: a log-in, a look at the game's page, and to
// follow the game. The parameter "fb_offers" describes those that there are:
//
//   {"fb_login": {"levelStartFrom": 5, "popup": "LoginOffer", "product": "lives_5", "icon": ["Icon", "Widgets/Icon", "resources"]}}
#pragma once

#include "core/ports/IStartService.h"
#include "shop/social/BaseFacebookOffer.h"

namespace game {

class FacebookOfferManager : public IStartService, public std::enable_shared_from_this<FacebookOfferManager> {
public:
    static constexpr const char *paramKey = "fb_offers", *loginOffer = "fb_login", *inviteOffer = "fb_invite",
                                *instagramOffer = "insta_invite";

    void init(const GameParametersCollection& offers);
    std::shared_ptr<BaseFacebookOffer> offer(const std::string& name) const;
    std::shared_ptr<BaseFacebookOffer> currentActiveOffer() const { return currentActiveOffer_; }
    static bool isInternetAvailable();
    bool loginFBRewardReceived() const;
    bool loginFBShowGift() const; // a log-in is rewarded, and this player hasn't had it

    void make() override;
    void onDataLoaded() override;
    void onNewProgress() override;
    static void describe(Describe<FacebookOfferManager>&);

private:
    void makeOffers(const GameParametersCollection& offers);
    void onSceneLoaded();
    void initOffers();
    void onOfferCompleted();

    std::vector<std::shared_ptr<BaseFacebookOffer>> offers_; // in their order
    std::shared_ptr<BaseFacebookOffer> currentActiveOffer_;
};

}
