/*
 * Hangs a forwarding handler on each relayed event of the present client and takes them off again
 * before another client comes.
 */
#include "net/social/SocialClientSwitcher.h"

namespace game {

// A client may be replaced while it tells something.
template<class... Args> void SocialClientSwitcher::relay(Event<Args...>& from, const Event<Args...>& to) {
    Action<Args...> handler = [this, client = client_.get(), &to](const Args&... args) {
        // A handler that still runs in the middle of a raise after the switch finds another client
        // here and stays silent.
        if (client == client_.get()) to.raise(args...);
    };
    from.add(handler);
    unsubscribing_.push_back([&from, handler] { from.remove(handler); });
}

void SocialClientSwitcher::unsubscribe() {
    for (auto& end : std::exchange(unsubscribing_, {})) end();
}

void SocialClientSwitcher::switchClient(Client newClient) {
    // First, while client_ still holds the old client: the stored functions refer to its events.
    unsubscribe();
    client_ = std::move(newClient);
    relay(client_->loginCompleted(), loginCompleted_);
    relay(client_->logoutCompleted(), logoutCompleted_);
    relay(client_->initCompleted(), initCompleted_);
    relay(client_->friendsListLoaded(), friendsListLoaded_);
    relay(client_->friendsInviteComplete(), friendsInviteComplete_);
    relay(client_->notificationSent(), notificationSent_);
    relay(client_->postToUserPageFinished(), postToUserPageFinished_);
}

}
