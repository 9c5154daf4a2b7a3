// For a log-in. Who logs in while it runs gets the gift when the lobby is there.
#pragma once

#include "shop/social/BaseFacebookOffer.h"

namespace game {

class FacebookLoginOffer : public BaseFacebookOffer {
public:
    using BaseFacebookOffer::BaseFacebookOffer;

    bool conditionsAreMet(int userLevel) const override;
    void startOffer() override;
    void onLobby() override;

private:
    static bool isLoggedIn();
    void onLoggedIn();
    void onNetworkLogin(bool isSuccess, LoginFailReason, const std::string&);
    void onAppleLogin(bool isSuccess);

    bool loginSuccess_ = false;
};

// For who looks at the game's page.
class FacebookInviteOffer : public BaseFacebookOffer {
public:
    using BaseFacebookOffer::BaseFacebookOffer;
};

// For who follows the game.
class InstagramInviteOffer : public BaseFacebookOffer {
public:
    using BaseFacebookOffer::BaseFacebookOffer;
};

}
