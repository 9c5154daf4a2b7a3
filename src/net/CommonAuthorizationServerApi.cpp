#include "net/CommonAuthorizationServerApi.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/ports/IUserDataReloader.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "core/util/AdvertisementIDHelper.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"

namespace game {

using enum SessionState;

void MergeDirectionProviderByRank::GetDirection(const JSONNode& answer, Action<MergeDirection> callback) {
    bool areKnown = !JSON::IsNull(answer, "deviceUserRank") && !JSON::IsNull(answer, "serverUserRank");
    bool isServerHigher = areKnown && answer["deviceUserRank"].AsInt() < answer["serverUserRank"].AsInt();
    callback(isServerHigher ? MergeDirection::UseServer : MergeDirection::UseDevice);
}

void CommonAuthorizationServerApi::Login(bool automatic) {
    if (state_ == Opening || state_ == WaitingForSync) return;
    double now = Time::real();
    if (automatic && state_ == Opened && now - lastLoginRequest_ < MINIMUM_RELOGIN_TRESHOLD) {
        DebugConsole::Log("Relogin request ignored due to too fast attempts");
        return loginSuccess_.raise(JSONClass());
    }
    lastLoginRequest_ = now;
    state_ = Opening;
    reLoggingIn_ = false;
    SendLoginRequest(MergeDirection::NoMerge);
}

void CommonAuthorizationServerApi::Logout() {
    if (state_ == Opening) throw Error("currentSessionState == SessionState.Opening");
    if (state_ == WaitingForSync) return;
    state_ = Closed;
    LogoutSuccessCompletedEvent.raise();
}

std::string CommonAuthorizationServerApi::loginData(MergeDirection direction) const {
    auto social = D::I<ISocialNetworkService>();
    JSONClass data;
    data["deviceId"] = deviceId_;
    data["socialUserId"] = social ? social->UserId() : "";
    data["network"] = social ? social->SocialNetworkTag() : "";
    data["UTCOffset"] = Text::toText(TimeUtils::UTCOffset());
    data["version"] = Device::appVersion();
    data["clientMergeAware"] = true;
    data["ads_id"] = AdvertisementIDHelper::AdvertisementID;
    if (direction != MergeDirection::NoMerge)
        data["mergeDirection"] = direction == MergeDirection::UseServer ? "use_server" : "use_device";
    return data.ToString();
}

void CommonAuthorizationServerApi::SendLoginRequest(MergeDirection direction) {
    SendNetworkRequest("/mobile/auth", RequestType::POST, loginData(direction),
                       Action<NetworkResponse>{this, &CommonAuthorizationServerApi::onLoginResponse});
}

void CommonAuthorizationServerApi::onLoginResponse(const NetworkResponse& response) {
    if (state_ == Closed) return; // logged out meanwhile
    if (response.IsSuccess())
        return ProcessAnswer(response.answer,
                             {{this, &CommonAuthorizationServerApi::OnLoginAnswerReceived},
                              {this, &CommonAuthorizationServerApi::OnLoginFailedCompleted}});
    if (reLoggingIn_) return; // the next refused ping tries again
    OnLoginFailedCompleted(NetworkErrorServerApiError);
    loginLater();
}

void CommonAuthorizationServerApi::loginLater() {
    StepletRunner::ImmortalInstance()->DelayedCall({this,
                                                    [this] {
                                                        if (state_ == Closed) Login(false);
                                                    }},
                                                   RETRY_INTERVAL, true);
}

void CommonAuthorizationServerApi::OnLoginAnswerReceived(const JSONNode& answer) {
    if (std::string userId = answer["userId"].Value(); !userId.empty() && userId != userId_) {
        userId_ = userId;
        UserIdChanged.raise();
    }
    if (JSON::IsNull(answer, "mergeRequired") || !answer["mergeRequired"].AsBool())
        return OnLoginSuccessCompleted(answer);
    if (auto provider = D::I<IMergeDirectionProvider>())
        provider->GetDirection(answer, {this, &CommonAuthorizationServerApi::OnMergeDirectionReceived});
    else
        OnLoginFailedCompleted({"", "server requested merge, but nobody can provide it"});
}

void CommonAuthorizationServerApi::OnMergeDirectionReceived(MergeDirection direction) {
    if (auto profile = D::I<IUserProfileController>()) profile->AllowQuestFocusGroupChange();
    forceModificationsLoadAfterLogin_ = direction == MergeDirection::UseServer;
    state_ = Opening;
    reLoggingIn_ = false;
    SendLoginRequest(direction);
}

void CommonAuthorizationServerApi::OnLoginSuccessCompleted(const JSONNode& answer) {
    if (JSON::IsNull(answer, "token")) return OnLoginFailedCompleted({"", "answerJson has not token field"});
    SetToken(answer["token"].Value());
    DebugConsole::Log("Login Success");
    auto reloader = D::I<IUserDataReloader>();
    if (!forceModificationsLoadAfterLogin_ || !reloader) return open(answer);
    state_ = WaitingForSync;
    reloader->Reload({this, [this, answer](bool isReloaded) {
                          if (isReloaded) {
                              forceModificationsLoadAfterLogin_ = false;
                              open(answer);
                          } else {
                              OnLoginFailedCompleted(NetworkErrorServerApiError);
                              loginLater();
                          }
                      }});
}

void CommonAuthorizationServerApi::open(const JSONNode& answer) {
    state_ = Opened;
    if (std::exchange(reLoggingIn_, false)) return;
    if (!pings_.isRunning()) pings_ = StepletRunner::ImmortalInstance()->RunSteplet(ping(weak_from_this()));
    loginSuccess_.raise(answer);
}

void CommonAuthorizationServerApi::OnLoginFailedCompleted(const ServerApiError& error) {
    DebugConsole::Log("Login Failed :: answer :: \n" + error.ToString());
    state_ = Closed;
    reLoggingIn_ = false;
    LoginFailedCompletedEvent.raise(error);
}

Steplet CommonAuthorizationServerApi::ping(std::weak_ptr<CommonAuthorizationServerApi> session) {
    for (;;) {
        co_yield RealSeconds{PING_PERIOD};
        auto self = session.lock();
        if (!self) co_return;
        if (self->state_ == Opened)
            self->SendNetworkRequest(
                "/ping", RequestType::PUT, "",
                Action<NetworkResponse>{self.get(), &CommonAuthorizationServerApi::onPingResponse});
    }
}

void CommonAuthorizationServerApi::onPingResponse(const NetworkResponse& response) {
    if (state_ != Opened || response.responseCode != 401) return;
    reLoggingIn_ = true;
    SendLoginRequest(MergeDirection::NoMerge);
}

}
