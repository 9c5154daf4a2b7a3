// For trying links out: makes one of an id.
#pragma once

#include "outreach/links/AbstractDeepLinkReceiver.h"

namespace game {

// Reports a link with every check, whether or not anything is new; the id set before goes into its
// first part, while the target stays fixed.
class StubNativeDeepLinkReceiver : public AbstractDeepLinkReceiver {
public:
    StubNativeDeepLinkReceiver() : AbstractDeepLinkReceiver("StubNativeDeepLinkReceiver") {}
    void debugSetDeepLinkId(const std::string& id) { id_ = id; }
    void checkForNewDeepLink() override {
        onNewDeepLinkReceived("olvexlinkfb://id=" + id_ + "?target_url=olvexlinkfb%3A%2F%2Fid%3D1");
    }

private:
    std::string id_;
};

}
