/*
 * Keeps the player's session with the game server: it logs in, gets the player's progress
 * reloaded, opens the session and pings to find out when the server no longer accepts it. state_
 * goes from Closed through Opening and WaitingForSync to Opened, and late answers are judged by
 * it. A merge adds a detour, in which the progress to keep is settled before logging in once more.
 * After a refused ping the log-in is repeated quietly, with the session staying open. Waiting
 * routines hold the session only weakly, so they don't keep it alive.
 */
#include "net/CommonAuthorizationServerApi.h"

#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPlayerConsent.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/ports/IUserProfileController.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/PrivateTexts.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Time.h"

namespace game {

using enum SessionState;

// Does nothing once the session is over, while a log-in is under way or while an account is being
// left. While the player's consent is due, one routine waits for it and then calls this again.
void CommonAuthorizationServerApi::login(bool automatic) {
    if (isOver_) return;
    if (auto consent = D::i<IPlayerConsent>(); consent && consent->isDue()) {
        if (!consent_.isRunning())
            consent_ = StepletRunner::immortalInstance()->runSteplet(loginAfterConsent(weak_from_this()));
        return;
    }
    if (state_ == Opening || state_ == WaitingForSync || isLeaving_) return;
    double now = Time::real();
    // Only automatic log-ins are held back when they follow the last one too soon. With the
    // session open, success is still reported, with an empty document, so that whoever waits for
    // it can go on.
    if (automatic && now - lastLoginRequest_ < minimumReloginTreshold) {
        DebugConsole::log("Relogin request ignored due to too fast attempts");
        if (state_ == Opened) loginSuccess_.raise(JSONClass());
        return;
    }
    lastLoginRequest_ = now;
    state_ = Opening;
    reLoggingIn_ = false;
    sendLoginRequest();
}

// Static and with a weak pointer, because the wait may outlast the session. It logs in as not
// automatic, so the limit on quick repeats doesn't apply.
Steplet CommonAuthorizationServerApi::loginAfterConsent(std::weak_ptr<CommonAuthorizationServerApi> session) {
    while (D::i<IPlayerConsent>()->isDue()) co_yield nullptr;
    if (auto self = session.lock()) self->login(false);
}

void CommonAuthorizationServerApi::end() {
    // Checked first in login(), so a retry that is still waiting can't open the session again.
    // takeNewProgress() lifts it.
    isOver_ = true;
    state_ = Closed;
}

// The way back after the progress was deleted on another device: the session may log in again,
// with the server's empty progress in place of the one here.
void CommonAuthorizationServerApi::takeNewProgress() {
    isOver_ = false;
    isNextEmpty_ = true;
    goOver(ServerProgress::Replaces);
}

void CommonAuthorizationServerApi::logout() {
    // Logging out during a log-in is an error of the caller, while during the reload it is
    // silently ignored.
    if (state_ == Opening) throw Error("currentSessionState == SessionState.Opening");
    if (state_ == WaitingForSync) return;
    state_ = Closed;
    logoutSuccessCompletedEvent.raise();
}

std::string CommonAuthorizationServerApi::loginData(bool agreesToMerge) {
    // While an account is being left, the social network is kept out of the data, so that the
    // server answers for the device's own account.
    auto social = isLeaving_ ? nullptr : D::i<ISocialNetworkService>();
    auto consent = D::i<IPlayerConsent>();
    auto& identity = Sdk::identity();
    JSONClass data;
    data["deviceId"] = deviceId_;
    data["socialUserId"] = socialUserId_ = social && social->isLogIn() ? social->user()->id() : "";
    data["accessToken"] = social ? social->accessToken() : "";
    data["network"] = social ? social->socialNetworkTag() : "";
    data["UTCOffset"] = Text::toText(TimeUtils::utcOffset());
    data["version"] = Device::appVersion();
    data["clientMergeAware"] = true;
    // Without consent the id is sent empty, and also when nothing can tell whether there is
    // consent.
    data["ads_id"] = consent && consent->isGiven() ? identity.advertisingId() : "";
    data["apple_id"] = identity.appleId();
    if (std::string referrer = identity.installReferrer(); !referrer.empty())
        data["installReferrer"] = referrer;
    // Tells the server that the player's side of the merge is settled; sent only after goOver()
    // has got its yes.
    if (agreesToMerge) data["mergeDirection"] = "use_server";
    for (const char* id : {"deviceId", "socialUserId", "accessToken", "apple_id"})
        PrivateTexts::add(data[id].value());
    PrivateTexts::add(identity.advertisingId());
    return data.toString();
}

void CommonAuthorizationServerApi::sendLoginRequest(bool agreesToMerge) {
    sendNetworkRequest("/mobile/auth", RequestType::POST, loginData(agreesToMerge),
                       Action<NetworkResponse>{this, &CommonAuthorizationServerApi::onLoginResponse});
}

void CommonAuthorizationServerApi::onLoginResponse(const NetworkResponse& response) {
    if (state_ == Closed) return; // logged out meanwhile
    if (!response.isSuccess()) return onNoAnswer();
    processAnswer(response.answer,
                  {{this, &CommonAuthorizationServerApi::onLoginAnswerReceived},
                   {this, [this](const ServerApiError& error) {
                        // An empty or unreadable answer counts as no answer and is tried again
                        // later. An error that the server spelled out ends the attempt without a
                        // retry.
                        if (error == emptyAnswerServerApiError || error == badAnswerServerApiError)
                            onNoAnswer();
                        else
                            onLoginFailedCompleted(error);
                    }}});
}

void CommonAuthorizationServerApi::onNoAnswer() {
    if (reLoggingIn_) return; // the next refused ping tries again
    onLoginFailedCompleted(networkErrorServerApiError);
    loginLater();
}

void CommonAuthorizationServerApi::noteAnswer() { lastAnswer_ = Time::real(); }

void CommonAuthorizationServerApi::loginLater() {
    // At most one retry waits at a time, however many failures come in.
    if (!nextTry_.isRunning())
        nextTry_ = StepletRunner::immortalInstance()->runSteplet(tryAgain(weak_from_this()));
}

Steplet CommonAuthorizationServerApi::tryAgain(std::weak_ptr<CommonAuthorizationServerApi> session) {
    co_yield RealSeconds{retryInterval};
    // By now another call may have started or opened a session, so it only logs in when still
    // closed.
    if (auto self = session.lock(); self && self->state_ == Closed) self->login(false);
}

void CommonAuthorizationServerApi::onLoginAnswerReceived(const JSONNode& answer) {
    if (!JSON::isNull(answer, "preferredServer"))
        AssetBundleServer::preferred = answer["preferredServer"].value() == "amazon"
                                           ? AssetBundleServer::Amazon
                                           : AssetBundleServer::Cloudflare;
    if (std::string deleted = answer["deleted"].value(); !deleted.empty()) {
        // The failure comes before isOver_ and the event, so the session is already closed when
        // listeners hear of the deletion.
        onLoginFailedCompleted({"deleted", "the player has deleted the " + deleted + " on another device"});
        isOver_ = true; // unless the player agrees
        return deletedElsewhere.raise(deleted);
    }
    // All begins as at a start when the server has forgotten the player, or what he has won.
    if (!JSON::isNull(answer, "rank") && !answer["rank"].asInt()) reLoggingIn_ = false;
    if (std::string userId = answer["userId"].value(); !userId.empty() && userId != userId_) {
        // Another player id means that this is no quiet renewal: the progress must be reloaded and
        // the success announced, which reLoggingIn_ would suppress.
        reLoggingIn_ = false;
        userId_ = userId;
        userIdChanged.raise();
    }
    if (!JSON::isNull(answer, "mergeRequired") && answer["mergeRequired"].asBool())
        onMergeRequired(answer);
    else
        onLoginSuccessCompleted(answer);
}

void CommonAuthorizationServerApi::onMergeRequired(const JSONNode& answer) {
    // Being asked to merge again while leaving an account would lead in circles, so that fails, as
    // does a merge with nobody to reload the data.
    if (isLeaving_ || !D::i<IUserDataReloader>())
        return onLoginFailedCompleted({"", "server requested merge, but nobody can provide it"});
    if (auto profile = D::i<IUserProfileController>()) profile->allowQuestFocusGroupChange();
    state_ = Opening;
    reLoggingIn_ = false;
    // Only a rank that is there and is 0 marks the server's progress as empty; a missing one
    // doesn't.
    isNextEmpty_ = !JSON::isNull(answer, "serverUserRank") && !answer["serverUserRank"].asInt();
    isLeaving_ = !JSON::isNull(answer, "deviceHasAccount") && answer["deviceHasAccount"].asBool();
    // When the device has an account of its own, that one is logged into first, so that its
    // progress can be sent before it is left: sendLoginRequest, reload, leaveAccount, then goOver.
    // Otherwise the progress is joined directly.
    if (isLeaving_)
        sendLoginRequest();
    else
        goOver(ServerProgress::Joins);
}

void CommonAuthorizationServerApi::goOver(ServerProgress progress) {
    state_ = Opening;
    // The log-in with the merge agreed is sent only once the choice has been kept. If it couldn't
    // be, the attempt fails like one without an answer and is repeated later.
    D::i<IUserDataReloader>()->choose(progress, isNextEmpty_, {this, [this](bool isKept) {
                                                                   if (isKept)
                                                                       sendLoginRequest(true);
                                                                   else
                                                                       onNoAnswer();
                                                               }});
}

// The session of the account that is left stays open when it can't be told all.
void CommonAuthorizationServerApi::leaveAccount() {
    state_ = Opened;
    D::i<IUserDataReloader>()->sendAll(
        {this, [this](bool isSent) {
             // Cleared before goOver(), as the next log-in must name the social account again.
             isLeaving_ = false;
             if (isSent) return goOver(ServerProgress::TakesTurn);
             loginFailedCompletedEvent.raise({"not sent", "the other account doesn't know all yet"});
         }});
}

void CommonAuthorizationServerApi::onLoginSuccessCompleted(const JSONNode& answer) {
    if (JSON::isNull(answer, "token")) return onLoginFailedCompleted({"", "answerJson has not token field"});
    setToken(answer["token"].value());
    noteAnswer();
    DebugConsole::log("Login Success");
    if (!JSON::isNull(answer, "accountCounts") && !answer["accountCounts"].asBool())
        DebugConsole::log("The game server doesn't believe the player's account", LogType::Warning);
    auto reloader = D::i<IUserDataReloader>();
    // A quiet renewal skips the reload, since the progress here is already in use. So does a game
    // with nobody to reload it.
    if (reLoggingIn_ || !reloader) return open(answer);
    state_ = WaitingForSync;
    reloader->reload(userId_, {this, [this, answer](bool isReloaded) { onReloaded(answer, isReloaded); }});
}

void CommonAuthorizationServerApi::onReloaded(const JSONNode& answer, bool isReloaded) {
    // The reloaded account is the one to be left, so it isn't announced as a success.
    if (isReloaded && isLeaving_) return leaveAccount();
    if (isReloaded) return open(answer);
    onLoginFailedCompleted(networkErrorServerApiError);
    loginLater();
}

void CommonAuthorizationServerApi::open(const JSONNode& answer) {
    state_ = Opened;
    // Clears the flag and returns without raising loginSuccess_ when the log-in was only a
    // renewal, so listeners don't start over in mid-game.
    if (std::exchange(reLoggingIn_, false)) return;
    // The ping routine outlives a log-out and is used again by the next session, so there is never
    // a second one.
    if (!pings_.isRunning()) pings_ = StepletRunner::immortalInstance()->runSteplet(ping(weak_from_this()));
    loginSuccess_.raise(answer);
}

void CommonAuthorizationServerApi::onLoginFailedCompleted(const ServerApiError& error) {
    DebugConsole::log("Login Failed :: answer :: \n" + error.toString());
    state_ = Closed;
    reLoggingIn_ = isLeaving_ = false;
    loginFailedCompletedEvent.raise(error);
}

Steplet CommonAuthorizationServerApi::ping(std::weak_ptr<CommonAuthorizationServerApi> session) {
    for (;;) {
        co_yield RealSeconds{pingPeriod};
        auto self = session.lock();
        if (!self) co_return;
        // Pings only when nothing has been noted from the server for a whole period. The routine
        // keeps running while the session is closed, but sends nothing.
        if (self->state_ == Opened && Time::real() - self->lastAnswer_ >= pingPeriod)
            self->sendNetworkRequest(
                "/ping", RequestType::PUT, "",
                Action<NetworkResponse>{self.get(), &CommonAuthorizationServerApi::onPingResponse});
    }
}

void CommonAuthorizationServerApi::onPingResponse(const NetworkResponse& response) {
    // Only a 401 means that the token is no longer accepted. Other failures, such as a lost
    // connection, leave the session open until the next ping.
    if (state_ != Opened || response.responseCode != 401) return;
    // Goes around login(), which would set the state to Opening and clear this flag.
    reLoggingIn_ = true;
    sendLoginRequest();
}

}
