#include "net/CommonAuthorizedServerApi.h"

#include "core/steplets/StepletRunner.h"
#include "engine/scene/Time.h"

namespace game {

void CommonAuthorizedServerApi::SendAuthorizedRequest(const std::string& route, RequestType requestType,
                                                      ServerApiCallbacks callbacks, const std::string& data,
                                                      double timeout) {
    double deadline = timeout > 0 ? Time::real() + timeout : std::numeric_limits<double>::infinity();
    Call call{route, requestType, std::move(callbacks), data, deadline};
    if (CheckAvailability())
        run(call);
    else
        StepletRunner::ImmortalInstance()->RunSteplet(WaitForAuth(std::move(call), false));
}

bool CommonAuthorizedServerApi::CheckAvailability() const {
    return authServerApi_->CurrentSessionState() == SessionState::Opened;
}

void CommonAuthorizedServerApi::relogin() {
    auto state = authServerApi_->CurrentSessionState();
    if (state == SessionState::Closed || state == SessionState::Opened) authServerApi_->Login(true);
}

void CommonAuthorizedServerApi::run(const Call& call) {
    ServerApiCallbacks guarded = call.callbacks;
    guarded.fail = {this, [this, call](const ServerApiError& error) {
                        bool isRefused =
                            error.Type.empty() && error.Description == NotAuthServerApiError.Description;
                        if (!isRefused) return call.callbacks.fail(error);
                        relogin();
                        StepletRunner::ImmortalInstance()->RunSteplet(WaitForAuth(call, true));
                    }};
    SendNetworkRequest(call.route, call.requestType, call.data, guarded);
}

Steplet CommonAuthorizedServerApi::WaitForAuth(Call call, bool wasRefused) {
    double asked = Time::real();
    if (wasRefused) co_yield RealSeconds{1}; // a session that was just opened isn't renewed yet
    while (!CheckAvailability()) {
        co_yield RealSeconds{0.1};
        if (Time::real() > call.deadline) {
            call.callbacks.fail({"timeout", "wait timeout exceeded"});
            co_return;
        }
        if (Time::real() - asked > RELOGIN_ON_WAIT_TIMEOUT) {
            asked = Time::real();
            relogin();
        }
    }
    run(call);
}

}
