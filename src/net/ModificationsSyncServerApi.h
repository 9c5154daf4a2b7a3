// Carries changes of the player's data to the game server, and those of the player's other devices from it.
#pragma once

#include "net/CommonAuthorizedServerApi.h"

namespace game {

class ModificationsSyncServerApi : public CommonAuthorizedServerApi {
public:
    static constexpr double TIMEOUT = 30; // seconds for a new session, if the old one was refused

    using CommonAuthorizedServerApi::CommonAuthorizedServerApi;

    // The session is open. Whoever doesn't ask waits for it.
    bool CanSend() const { return CommonAuthorizedServerApi::CheckAvailability(); }
    bool CanFetch() const { return CheckAvailability(); }

    // A list of changes. The answer tells how many were "received".
    void SendModificationsToServer(const std::string& modifications, ServerApiCallbacks callbacks) {
        SendAuthorizedRequest(route, RequestType::PUT, std::move(callbacks), modifications, TIMEOUT);
    }
    // A list with the last change that is known of each device; the answer has the later ones as "modifications". A full
    // reload is for a device that starts from nothing.
    void GetModificationsFromServer(const std::string& latestApplied, bool fullReload,
                                    ServerApiCallbacks callbacks) {
        SendAuthorizedRequest(std::string(route) + (fullReload ? "?full=1" : ""), RequestType::POST,
                              std::move(callbacks), latestApplied, TIMEOUT);
    }

protected:
    // The log-in itself may wait for the progress of the server.
    bool CheckAvailability() const override {
        return CanSend() || authServerApi_->CurrentSessionState() == SessionState::WaitingForSync;
    }

private:
    static constexpr const char* route = "/mobile/modifications";
};

}
