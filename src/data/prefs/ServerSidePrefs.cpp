#include "data/prefs/ServerSidePrefs.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Prefs.h"

namespace game {

static const char* const route = "/mobile/user-persistent-prefs";

void ServerSidePrefs::init(const IServerApiManager& serverApis) {
    try {
        pending_ = JSONNode::parse(Prefs::getText(serverSidePrefsKey, "{}"));
    } catch (const JSONError&) {
    }
    if (!pending_.isObject()) pending_ = JSONClass();
    data_ = JSONClass();
    data_.include(pending_);

    auto session = serverApis.getServerApi<IAuthorizationServerApi>();
    server_ = serverApis.getServerApi<IAuthorizedServerApi>();
    if (!session || !server_) return;
    session->loginSuccessCompletedEvent().add({this, [this] { fetch(); }});
    if (session->currentSessionState() == SessionState::Opened) fetch();
}

void ServerSidePrefs::savePending() const {
    Prefs::setText(serverSidePrefsKey, pending_.toString());
    Prefs::save();
}

void ServerSidePrefs::setValueToString(const std::string& key, const std::string& value) {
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
                             data_ = answer.isObject() ? answer : JSONClass();
                             for (auto& [key, value] : pending_.members()) data_[key] = value;
                             upload();
                         }};
    callbacks.fail = {this, [this] { retry(&ServerSidePrefs::fetch); }};
    server_->sendAuthorizedRequest(route, RequestType::GET, callbacks);
}

void ServerSidePrefs::upload() {
    if (pending_.count() == 0 || std::exchange(isAsking_, true)) return;
    ServerApiCallbacks callbacks;
    callbacks.success = {this, [this, sent = pending_.members()] {
                             isAsking_ = false;
                             for (auto& [key, value] : sent)
                                 if (JSONNode(pending_[key]) == value)
                                     pending_.remove(key); // not set anew meanwhile
                             savePending();
                             upload();
                         }};
    callbacks.fail = {this, [this] { retry(&ServerSidePrefs::upload); }};
    server_->sendAuthorizedRequest(route, RequestType::PUT, callbacks, data_.toString());
}

void ServerSidePrefs::retry(void (ServerSidePrefs::*step)()) {
    StepletRunner::immortalInstance()->delayedCall({this,
                                                    [this, step] {
                                                        isAsking_ = false;
                                                        (this->*step)();
                                                    }},
                                                   retryInterval, true);
}

}
