#include "data/prefs/ServerSidePrefs.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Prefs.h"

namespace game {

static const char* const route = "/mobile/user-persistent-prefs";

void ServerSidePrefs::init(const IServerApiManager& serverApis) {
    try {
        pending_ = JSONNode::Parse(Prefs::getText(SERVER_SIDE_PREFS_KEY, "{}"));
    } catch (const JSONError&) {
    }
    if (!pending_.IsObject()) pending_ = JSONClass();
    data_ = JSONClass();
    data_.include(pending_);

    auto session = serverApis.GetServerApi<IAuthorizationServerApi>();
    server_ = serverApis.GetServerApi<IAuthorizedServerApi>();
    if (!session || !server_) return;
    session->LoginSuccessCompletedEvent().add({this, [this] { fetch(); }});
    if (session->CurrentSessionState() == SessionState::Opened) fetch();
}

void ServerSidePrefs::savePending() const {
    Prefs::setText(SERVER_SIDE_PREFS_KEY, pending_.ToString());
    Prefs::save();
}

void ServerSidePrefs::SetValueToString(const std::string& key, const std::string& value) {
    data_[key] = value;
    pending_[key] = value;
    savePending();
    if (isInited_) upload();
}

void ServerSidePrefs::fetch() {
    if (std::exchange(isAsking_, true)) return;
    ServerApiCallbacks callbacks;
    callbacks.success = {this, [this](const JSONNode& answer) {
                             isAsking_ = false;
                             isInited_ = true;
                             data_ = answer.IsObject() ? answer : JSONClass();
                             for (auto& [key, value] : pending_.Members()) data_[key] = value;
                             upload();
                         }};
    callbacks.fail = {this, [this] { retry(&ServerSidePrefs::fetch); }};
    server_->SendAuthorizedRequest(route, RequestType::GET, callbacks);
}

void ServerSidePrefs::upload() {
    if (pending_.Count() == 0 || std::exchange(isAsking_, true)) return;
    ServerApiCallbacks callbacks;
    callbacks.success = {this, [this, sent = pending_.Members()] {
                             isAsking_ = false;
                             for (auto& [key, value] : sent)
                                 if (JSONNode(pending_[key]) == value)
                                     pending_.Remove(key); // not set anew meanwhile
                             savePending();
                             upload();
                         }};
    callbacks.fail = {this, [this] { retry(&ServerSidePrefs::upload); }};
    server_->SendAuthorizedRequest(route, RequestType::PUT, callbacks, data_.ToString());
}

void ServerSidePrefs::retry(void (ServerSidePrefs::*step)()) {
    StepletRunner::ImmortalInstance()->DelayedCall({this,
                                                    [this, step] {
                                                        isAsking_ = false;
                                                        (this->*step)();
                                                    }},
                                                   RETRY_INTERVAL, true);
}

}
