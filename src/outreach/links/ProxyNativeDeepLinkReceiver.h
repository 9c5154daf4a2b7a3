// Stands for the receiver of this device, whatever device it is.
#pragma once

#include "outreach/links/AndroidNativeDeepLinkReceiver.h"

namespace game {

class ProxyNativeDeepLinkReceiver : public AbstractDeepLinkReceiver {
public:
    ProxyNativeDeepLinkReceiver() : AbstractDeepLinkReceiver("ProxyNativeDeepLinkReceiver") {
        currentReceiver_.deepLinkChecked.add(
            [this] { onNewDeepLinkReceived(currentReceiver_.takeClickedLink()); });
    }
    void checkForNewDeepLink() override { currentReceiver_.checkForNewDeepLink(); }

private:
    AndroidNativeDeepLinkReceiver currentReceiver_;
};

}
