// A source of links with which the player is led to the game. It remembers the last one that it saw.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class AbstractDeepLinkReceiver {
public:
    explicit AbstractDeepLinkReceiver(std::string receiverName) : receiverName(std::move(receiverName)) {}
    AbstractDeepLinkReceiver(const AbstractDeepLinkReceiver&) = delete;
    virtual ~AbstractDeepLinkReceiver() = default;

    const std::string receiverName; // by which reports know it
    Event<> deepLinkChecked;        // after each look, also when there was nothing new

    virtual void checkForNewDeepLink() = 0; // looks once; the answer may come later
    const std::string& lastReceivedDeepLink() const { return lastReceivedDeepLink_; } // empty: none so far
    // What was clicked since this was asked last; empty: nothing.
    std::string takeClickedLink() { return std::exchange(clickedLink_, {}); }

protected:
    void onNewDeepLinkReceived(const std::string& link) { // empty: none
        if (!link.empty()) lastReceivedDeepLink_ = clickedLink_ = link;
        deepLinkChecked.raise();
    }

private:
    std::string lastReceivedDeepLink_, clickedLink_;
};

}
