// The log-in session: brings the token that all other endpoints need, and keeps it valid.
//
// A ping every 30 seconds sees to that, unless other calls do. Without a connection it tries again every 10 seconds. When the
// player's account has another progress on the server than this device, that one comes here before the session opens: see
// ServerProgress. Meanwhile the game goes on.
#pragma once

#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IUserDataReloader.h"
#include "net/BaseServerApi.h"

namespace game {

class CommonAuthorizationServerApi : public BaseServerApi,
                                     public IAuthorizationServerApi,
                                     public std::enable_shared_from_this<CommonAuthorizationServerApi> {
public:
    static constexpr double minimumReloginTreshold = 20, retryInterval = 10, pingPeriod = 30; // seconds

    CommonAuthorizationServerApi(std::string hostUrl, std::string deviceId)
        : BaseServerApi(std::move(hostUrl)), deviceId_(std::move(deviceId)) {}

    // Before the player's consent it waits for that. Nothing while one is under way. An automatic one within 20 seconds of the last
    // only tells of its success, if it had any.
    void login(bool automatic) override;
    // Only here: the server isn't told. Throws during a log-in.
    void logout();

    void end(); // nobody logs in any more until the next start

    SessionState currentSessionState() const override { return state_; }
    void noteAnswer() override;
    const std::string& userId() const override { return userId_; }
    // The player's id in the social network, as the last log-in has told the server. One that was on its way before he connected
    // has told none.
    const std::string& socialUserId() const { return socialUserId_; }

    Event<JSONNode>& loginSuccessCompletedEvent() override { return loginSuccess_; }
    Event<ServerApiError> loginFailedCompletedEvent;
    // The player has deleted all "data" on another device, or the "progress" alone. This one sends nothing until the player
    // agrees to that here, too.
    Event<std::string> deletedElsewhere;
    void
    takeNewProgress(); // the player agrees to have begun anew: what the server has, maybe nothing, replaces the progress
    Event<> logoutSuccessCompletedEvent, userIdChanged;

private:
    static Steplet loginAfterConsent(std::weak_ptr<CommonAuthorizationServerApi> session);
    void sendLoginRequest(bool agreesToMerge = false);
    std::string loginData(bool agreesToMerge);
    void onLoginResponse(const NetworkResponse& response);
    void onLoginAnswerReceived(const JSONNode& answer);
    void onNoAnswer();
    void onMergeRequired(const JSONNode& answer);
    void goOver(ServerProgress progress);
    void onLoginSuccessCompleted(const JSONNode& answer);
    void onReloaded(const JSONNode& answer, bool isReloaded);
    void leaveAccount();
    void open(const JSONNode& answer);
    void onLoginFailedCompleted(const ServerApiError& error);
    void loginLater();
    static Steplet tryAgain(std::weak_ptr<CommonAuthorizationServerApi> session);
    static Steplet ping(std::weak_ptr<CommonAuthorizationServerApi> session);
    void onPingResponse(const NetworkResponse& response);

    const std::string deviceId_;
    SessionState state_ = SessionState::Closed;
    std::string userId_, socialUserId_;
    double lastLoginRequest_ = -minimumReloginTreshold, lastAnswer_ = 0;
    bool isOver_ = false;
    bool reLoggingIn_ = false; // the open session gets a new token
    bool isLeaving_ = false;   // the device's own player is logged in, and goes once all is sent
    bool isNextEmpty_ = false; // the other progress
    Event<JSONNode> loginSuccess_;
    Steplet pings_, consent_, nextTry_;
};

}
