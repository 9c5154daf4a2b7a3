// The link with which the social network has opened the game.
#pragma once

#include "engine/device/sdk/Sdk.h"
#include "outreach/links/AbstractFbDeepLinkReceiver.h"

namespace game {

class FbDeepLinkReceiver : public AbstractFbDeepLinkReceiver {
public:
    explicit FbDeepLinkReceiver(Ref<FacebookProxy> fbProxy)
        : AbstractFbDeepLinkReceiver("FbDeepLinkReceiver", std::move(fbProxy)) {}

protected:
    void doFacebookCheckForNewDeepLink(Action<SocialSdk::AppLink> done) override {
        Sdk::social().appLink(std::move(done));
    }
};

}
