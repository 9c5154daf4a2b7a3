// All sources of links. They are looked through at the start, and whenever the player comes back to the game.
#pragma once

#include "outreach/links/AbstractDeepLinkReceiver.h"

namespace game {

class DeepLinkReceiversCollection : public std::enable_shared_from_this<DeepLinkReceiversCollection> {
public:
    using Receivers = std::vector<std::unique_ptr<AbstractDeepLinkReceiver>>;

    Event<> currentDeepLinksUpdated; // one of them has a link, maybe the same as before

    void init();
    void add(std::unique_ptr<AbstractDeepLinkReceiver> receiver);
    void checkForNewDeepLinks();
    const Receivers& deepLinkReceivers() const { return deepLinkReceivers_; }

private:
    Receivers deepLinkReceivers_;
};

}
