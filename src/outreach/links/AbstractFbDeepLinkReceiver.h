// Links that come through the social network. It is asked once its kit has started; without one it is silent.
#pragma once

#include "engine/device/sdk/SocialSdk.h"
#include "net/social/FacebookProxy.h"
#include "outreach/links/AbstractDeepLinkReceiver.h"

namespace game {

class AbstractFbDeepLinkReceiver : public AbstractDeepLinkReceiver {
public:
    ~AbstractFbDeepLinkReceiver() override;
    void checkForNewDeepLink() override;

protected:
    AbstractFbDeepLinkReceiver(std::string receiverName, Ref<FacebookProxy> fbProxy)
        : AbstractDeepLinkReceiver(std::move(receiverName)), fbProxy_(std::move(fbProxy)) {}

    virtual void doFacebookCheckForNewDeepLink(Action<SocialSdk::AppLink> done) = 0;

private:
    void ask();
    void onAppLink(const SocialSdk::AppLink& link);

    const Ref<FacebookProxy> fbProxy_;
    const Action<> onInitialized_ = [this] { ask(); };
    bool isSubscribedToFbInit_ = false;
    std::shared_ptr<char> life_ = std::make_shared<char>(); // answers come later
};

}
