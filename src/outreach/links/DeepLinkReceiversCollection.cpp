/*
 * Holds the sources of links, has them looked through when the player returns, and reports through
 * one event that a link is there. init() adds three of them and listens to the app's state;
 * without AppStateListener it sets up no looks of its own.
 */
#include "outreach/links/DeepLinkReceiversCollection.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "outreach/links/FbDeepLinkReceiver.h"
#include "outreach/links/FbDeferredDeepLinkReceiver.h"
#include "outreach/links/ProxyNativeDeepLinkReceiver.h"

namespace game {

void DeepLinkReceiversCollection::init() {
    auto fbProxy = D::i<FacebookProxy>();
    add(std::make_unique<ProxyNativeDeepLinkReceiver>());
    add(std::make_unique<FbDeepLinkReceiver>(fbProxy));
    add(std::make_unique<FbDeferredDeepLinkReceiver>(fbProxy));
    auto state = D::i<AppStateListener>();
    if (!state) return;
    auto look = [this](bool isBack) {
        if (isBack) checkForNewDeepLinks();
    };
    // Pause says true on leaving, focus says true on coming back, so one of them is turned round.
    state->onApplicationPauseEvent.add({this, [look](bool isPaused) { look(!isPaused); }});
    state->onApplicationFocusEvent.add({this, look});
}

void DeepLinkReceiversCollection::add(std::unique_ptr<AbstractDeepLinkReceiver> receiver) {
    // The reference stays good when the vector grows: only the owning pointers move.
    auto& added = *deepLinkReceivers_.emplace_back(std::move(receiver));
    added.deepLinkChecked.add({this, [this, &added] {
                                   if (!added.lastReceivedDeepLink().empty()) currentDeepLinksUpdated.raise();
                               }});
}

void DeepLinkReceiversCollection::checkForNewDeepLinks() {
    for (auto& receiver : deepLinkReceivers_) receiver->checkForNewDeepLink();
}

}
