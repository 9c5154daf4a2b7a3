#include "data/prefs/ServerSidePrefs.h"

#include "core/eventbus/GameEvents.h"
#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Prefs.h"

namespace game {

static const char* const route = "/mobile/user-persistent-prefs";

static JSONNode stored(const char* key) { return JSON::objectOf(Prefs::getText(key)); }

void ServerSidePrefs::init(const IServerApiManager& serverApis) {
    player_ = Prefs::getText(playerKey);
    pending_ = stored(serverSidePrefsKey);
    data_ = JSONClass();
    data_.include(pending_);

    session_ = serverApis.getServerApi<IAuthorizationServerApi>();
    server_ = serverApis.getServerApi<IAuthorizedServerApi>();
    if (!session_ || !server_) return;
    subscribe<ProgressReceived>({this, &ServerSidePrefs::onProgress});
    session_->loginSuccessCompletedEvent().add({this, [this](const JSONNode& answer) {
                                                    if (answer.count()) onLogIn(); // else it was open before
                                                }});
    if (auto program = D::i<AppStateListener>())
        program->onApplicationPauseEvent.add({this, [this](bool isPaused) {
                                                  if (!isPaused && isInited_) askAnew();
                                              }});
    if (session_->currentSessionState() == SessionState::Opened) onLogIn();
}

void ServerSidePrefs::savePending() const {
    Prefs::setText(playerKey, player_);
    Prefs::setText(serverSidePrefsKey, pending_.toString());
    Prefs::save();
}

void ServerSidePrefs::setValueToString(const std::string& key, const std::string& value) {
    data_[key] = value;
    pending_[key] = value;
    savePending();
    upload();
}

// The progress of another account is here, and its player about to log in.
void ServerSidePrefs::onProgress(const ProgressReceived& news) {
    if (!news.isOtherPlayer || player_ == session_->userId()) return;
    JSONNode others = stored(leftBehindKey);
    if (pending_.count()) others[player_] = pending_;
    Prefs::setText(leftBehindKey, others.toString());
    pending_ = JSONClass();
    isInited_ = isKnown_ = false;
    setPlayer();
    data_ = JSONClass();
    data_.include(pending_);
}

// Without a new progress it is the same player, whom a server knows by now.
void ServerSidePrefs::setPlayer() {
    player_ = session_->userId();
    JSONNode others = stored(leftBehindKey), own = others.remove(player_);
    for (auto& [key, value] : own.members())
        if (!pending_.containsKey(key)) pending_[key] = value;
    Prefs::setText(leftBehindKey, others.toString());
    savePending();
}

void ServerSidePrefs::onLogIn() {
    if (player_ != session_->userId()) setPlayer();
    askAnew();
}

// Another device may have changed them. The answer to what is on its way doesn't count any more: that is sent again.
void ServerSidePrefs::askAnew() {
    round_++;
    isKnown_ = isAsking_ = false;
    fetch();
}

ServerApiCallbacks ServerSidePrefs::answering(Action<JSONNode> done, Step again) {
    isAsking_ = true;
    auto isOver = [this, round = round_] { return round != round_; };
    auto retry = [=, this] {
        if (isOver()) return;
        isAsking_ = false;
        (this->*again)();
    };
    return {.success = {this,
                        [=, this](const JSONNode& answer) {
                            if (isOver()) return;
                            isAsking_ = false;
                            done(answer);
                        }},
            .fail = {this, [=, this] {
                         StepletRunner::immortalInstance()->delayedCall({this, retry}, retryInterval, true);
                     }}};
}

void ServerSidePrefs::fetch() {
    auto take = [this](const JSONNode& answer) {
        isInited_ = isKnown_ = true;
        data_ = answer.isObject() ? answer : JSONClass();
        for (auto& [key, value] : pending_.members()) data_[key] = value;
        upload();
    };
    server_->sendAuthorizedRequest(route, RequestType::GET, answering({this, take}, &ServerSidePrefs::fetch));
}

void ServerSidePrefs::upload() {
    if (!isKnown_ || isAsking_ || pending_.count() == 0) return;
    auto forget = [this, sent = pending_.members()] {
        for (auto& [key, value] : sent)
            if (JSONNode(pending_[key]) == value) pending_.remove(key); // not set anew meanwhile
        savePending();
        upload();
    };
    server_->sendAuthorizedRequest(route, RequestType::PUT,
                                   answering({this, forget}, &ServerSidePrefs::upload), pending_.toString());
}

}
