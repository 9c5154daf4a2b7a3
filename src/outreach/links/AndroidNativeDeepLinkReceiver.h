// The links by which the device has opened the game, or brought it to the front.
#pragma once

#include "engine/device/sdk/Sdk.h"
#include "outreach/links/AbstractDeepLinkReceiver.h"

namespace game {

class AndroidNativeDeepLinkReceiver : public AbstractDeepLinkReceiver {
public:
    AndroidNativeDeepLinkReceiver() : AbstractDeepLinkReceiver("AndroidNativeDeepLinkReceiver") {}
    void checkForNewDeepLink() override {
        std::string link;
        do onNewDeepLinkReceived(link = Sdk::identity().takePendingLink());
        while (!link.empty());
    }
};

}
