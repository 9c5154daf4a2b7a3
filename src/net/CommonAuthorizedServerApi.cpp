/*
 * A call goes out at once while the session is opened; else waitForAuth holds it and looks every
 * tenth of a second whether it may go. When run gets notAuthServerApiError back, it asks for a
 * log-in and hands the call to waitForAuth, which ends in run again. So the call circles until
 * another answer comes, its deadline passes while it waits, or another player has logged in.
 */
#include "net/CommonAuthorizedServerApi.h"

#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"

namespace game {

void CommonAuthorizedServerApi::sendAuthorizedRequest(const std::string& route, RequestType requestType,
                                                      ServerApiCallbacks callbacks, const std::string& data,
                                                      double timeout) {
    // The deadline covers the waiting alone: a request on its way isn't cut short by it.
    double deadline = timeout > 0 ? Time::real() + timeout : std::numeric_limits<double>::infinity();
    Call call{route, requestType, std::move(callbacks), data, deadline, authServerApi_->userId()};
    if (checkAvailability())
        run(call);
    else
        StepletRunner::immortalInstance()->runSteplet(waitForAuth(std::move(call), false));
}

bool CommonAuthorizedServerApi::checkAvailability() const {
    return authServerApi_->currentSessionState() == SessionState::Opened;
}

void CommonAuthorizedServerApi::relogin() {
    auto state = authServerApi_->currentSessionState();
    if (state == SessionState::Closed || state == SessionState::Opened) authServerApi_->login(true);
}

void CommonAuthorizedServerApi::run(const Call& call) {
    ServerApiCallbacks guarded;
    guarded.success = {this, [this, call](const JSONNode& answer) {
                           authServerApi_->noteAnswer();
                           call.callbacks.success(answer);
                       }};
    guarded.fail = {this, [this, call](const ServerApiError& error) {
                        if (error != notAuthServerApiError) return call.callbacks.fail(error);
                        relogin();
                        StepletRunner::immortalInstance()->runSteplet(waitForAuth(call, true));
                    }};
    sendNetworkRequest(call.route, call.requestType, call.data, guarded);
}

Steplet CommonAuthorizedServerApi::waitForAuth(Call call, bool wasRefused) {
    double asked = Time::real(), next = asked;
    if (wasRefused) { // a session that was just opened isn't renewed yet
        next += call.pause;
        // The waits are 1, 2, 4 and so on to 32 seconds, then 60 each. The new value lasts because
        // run copies the call into its callbacks.
        call.pause = std::min(call.pause * 2, longestPause);
    }
    while (Time::real() < next || !checkAvailability()) {
        co_yield RealSeconds{0.1};
        if (Time::real() > call.deadline) {
            call.callbacks.fail({"timeout", "wait timeout exceeded"});
            co_return;
        }
        if (!checkAvailability() && Time::real() - asked > reloginOnWaitTimeout) {
            asked = Time::real();
            relogin();
        }
    }
    // An empty id means that none was known when the call was made, so it goes out for whoever is
    // logged in now.
    if (!call.userId.empty() && call.userId != authServerApi_->userId())
        call.callbacks.fail(notAuthServerApiError);
    else
        run(call);
}

}
