// Carries changes of the player's data to the game server, and those of the player's other devices from it.
#pragma once

#include "net/CommonAuthorizedServerApi.h"

namespace game {

class ModificationsSyncServerApi : public CommonAuthorizedServerApi {
public:
    static constexpr double timeout = 30; // seconds for a new session, if the old one was refused

    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    // The session is open. Whoever doesn't ask waits for it.
    bool canSend() const { return CommonAuthorizedServerApi::checkAvailability(); }
    // While the log-in waits for the whole progress, a part of it must not come: both would be joined, and count twice.
    bool canFetch(bool isWhole) const { return isWhole ? checkAvailability() : canSend(); }

    // A list of changes. The answer tells how many were "received". One that an old session has sent fails: whoever opens the next
    // one asks first what the server has.
    void sendModificationsToServer(const std::string& modifications, ServerApiCallbacks callbacks) {
        constexpr double atOnce = 0.01;
        sendAuthorizedRequest(route, RequestType::PUT, std::move(callbacks), modifications, atOnce);
    }
    // A list with the last change that is known of each device; the answer has the later ones as "modifications". A full
    // reload is for a device that starts from nothing.
    void getModificationsFromServer(const std::string& latestApplied, bool fullReload,
                                    ServerApiCallbacks callbacks) {
        sendAuthorizedRequest(fullReload ? fullRoute : route, RequestType::POST, std::move(callbacks),
                              latestApplied, timeout);
    }

protected:
    // All that the player ever did.
    size_t longestAnswer() const override { return NetworkRequest::longestAnswer; }

    // The log-in itself may wait for the progress of the server.
    bool checkAvailability() const override {
        return canSend() || authServerApi_->currentSessionState() == SessionState::WaitingForSync;
    }

private:
    static constexpr const char *route = "/mobile/modifications", *fullRoute = "/mobile/modifications?full=1";
};

}
