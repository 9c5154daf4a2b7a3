/*
 * Passes links of the social network on once its kit is ready. A look before that subscribes ask()
 * a single time, however many looks follow; ask() takes the subscription back, and the answer ends
 * in onAppLink().
 */
#include "outreach/links/AbstractFbDeepLinkReceiver.h"

#include "core/log/DebugConsole.h"

namespace game {

AbstractFbDeepLinkReceiver::~AbstractFbDeepLinkReceiver() {
    if (fbProxy_) fbProxy_->fbInitialized.remove(onInitialized_);
}

void AbstractFbDeepLinkReceiver::checkForNewDeepLink() {
    if (!fbProxy_) return;
    if (fbProxy_->isInitialized()) return ask();
    if (!std::exchange(isSubscribedToFbInit_, true)) fbProxy_->fbInitialized.add(onInitialized_);
}

void AbstractFbDeepLinkReceiver::ask() {
    if (std::exchange(isSubscribedToFbInit_, false)) fbProxy_->fbInitialized.remove(onInitialized_);
    // The answer may come after this receiver is gone; the weak pointer has then expired, and
    // `this` isn't touched.
    doFacebookCheckForNewDeepLink([this, life = std::weak_ptr(life_)](const SocialSdk::AppLink& link) {
        if (!life.expired()) onAppLink(link);
    });
}

void AbstractFbDeepLinkReceiver::onAppLink(const SocialSdk::AppLink& link) {
    if (link.error) DebugConsole::log("DeepLinks", "the network has no link: " + *link.error);
    std::string url = link.url.empty() ? link.targetUrl : link.url;
    onNewDeepLinkReceived(url == lastReceivedDeepLink() ? "" : url); // it tells the same one at each look
}

}
