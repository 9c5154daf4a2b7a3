// A link that was touched in the social network before the game was installed.
#pragma once

#include "engine/device/sdk/Sdk.h"
#include "outreach/links/AbstractFbDeepLinkReceiver.h"

namespace game {

class FbDeferredDeepLinkReceiver : public AbstractFbDeepLinkReceiver {
public:
    explicit FbDeferredDeepLinkReceiver(Ref<FacebookProxy> fbProxy)
        : AbstractFbDeepLinkReceiver("FbDeferredDeepLinkReceiver", std::move(fbProxy)) {}

protected:
    void doFacebookCheckForNewDeepLink(Action<SocialSdk::AppLink> done) override {
        Sdk::social().deferredAppLink(std::move(done));
    }
};

}
