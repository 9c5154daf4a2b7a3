/*
 * Makes the game's own server its social network. The stored session is restored at the start,
 * replaced by connect() and stripped of its token by logOut(); it is one JSON object, saved
 * through keep(). Offers, log-ins, word changes, graph calls and requests go through ask(), which
 * adds the token and passes on one answer at most, with an empty refusal for success. Those who
 * wait for a log-in stand in a list that a successful connect() or the closed window empties.
 */
#include "social/bottle/BottlePost.h"

#include "core/i18n/Localization.h"
#include "core/i18n/LocalizationHelper.h"
#include "core/json/JSON.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/GameSettings.h"
#include "core/steplets/StepletRunner.h"
#include "engine/base/PrivateTexts.h"
#include "engine/base/Workers.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/libs/Web.h"
#include "net/NetworkRequest.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(BottlePost) { d.implements<IStartService>().creates<IStartService>(); }

static constexpr const char *leftKey = "left", // tokens
    *beforeKey = "before", *knowsWordKey = "knowsWord";

BottlePost* BottlePost::current() { return dynamic_cast<BottlePost*>(&Sdk::social()); }

void BottlePost::make() {
    auto& network = Sdk::social();
    // A network of another kind stays. Only the plain base or an earlier object of this class is
    // replaced.
    if (typeid(network) != typeid(SocialSdk) && !current()) return;
    if (CustomBuildSettings::instance()->serverUrl().empty())
        Sdk::set(std::make_unique<SocialSdk>());
    else
        Sdk::set(std::unique_ptr<SocialSdk>(std::make_unique<BottlePost>()));
}

void BottlePost::start(Action<> done) {
    session_ = JSON::objectOf(Prefs::getText(sessionPref));
    // The present token and the left ones are registered before endLeftSessions() sends the first
    // of them.
    PrivateTexts::add(session_["token"].value());
    for (auto& token : session_[leftKey].childs()) PrivateTexts::add(token.value());
    endLeftSessions();
    SocialSdk::start(std::move(done));
}

void BottlePost::keep(const JSONNode& session) {
    // Callers also pass session_ itself after changing it in place; then only the saving counts.
    session_ = session;
    PrivateTexts::add(session_["token"].value());
    Prefs::setText(sessionPref, session_.toString());
    Prefs::save();
}

std::optional<SocialSdk::Session> BottlePost::session() const {
    std::string token = session_["token"].value();
    // The token alone decides: after a log-out the user's id and name are still there, but there
    // is no session.
    if (token.empty()) return {};
    return Session{session_["userId"].value(), token, {"email", "publish_actions"}, name()};
}

static std::string address(const std::string& path) {
    return CustomBuildSettings::instance()->serverUrl() + "/network/" + path;
}

std::string BottlePost::pictureUrl(const std::string& userId) const {
    return address("pictures/" + Web::escape(userId) + ".png");
}

namespace {

// What the answer says no with. Read beside the main thread: it may hold thousands of friends.
BottlePost::Refusal refusalIn(const std::string& text) {
    // Text that isn't whole JSON is "Silent", and so is an error without a type. An answer without
    // an error gives the empty string, which callers take as a yes.
    JSONNode answer = JSON::isWhole(text) ? JSONNode::parse(text) : nullptr;
    if (answer == nullptr) return "Silent";
    if (JSON::isNull(answer, "error")) return "";
    std::string type = answer["error"]["type"].value();
    return type.empty() ? "Silent" : type;
}

}

void BottlePost::ask(const std::string& method, const std::string& path, const JSONNode& data,
                     Action<Reply> done) {
    // Shared by the time limit and the response: whichever answers first closes it, and the other
    // finds it closed.
    auto isOpen = std::make_shared<bool>(true); // an answer that comes later is for nobody
    auto answer = [=, life = std::weak_ptr(life_)](const Reply& reply) {
        if (std::exchange(*isOpen, false) && !life.expired()) done(reply);
    };
    StepletRunner::immortalInstance()->delayedCall([=] { answer({"", "Silent"}); }, patience, true);

    NetworkRequest::Fields headers{{"Accept", "application/json"}}, fields;
    std::string token = session_["token"].value();
    if (!token.empty()) headers["Authorization"] = "Bearer " + token;
    // A GET carries its parameters in the path, so its data isn't sent. Other methods put it as
    // JSON text into a field.
    if (method != "GET") fields = {{"_method", Text::lower(method)}, {"data", data.toString()}};
    NetworkRequest(headers).send(address(path), method, fields, [=, this](const NetworkResponse& response) {
        if (!*isOpen) return;
        // Only if the refused token is still the present one: a log-in during the request may have
        // brought a new one, which must stay.
        if (response.responseCode == 401 && token == session_["token"].value()) { // it is over
            session_.remove("token");
            keep(session_);
        }
        if (!response.isSuccess()) return answer({"", "Silent"});
        // The time limit can pass while the worker reads, so the result goes through answer(),
        // which checks again.
        Workers::run([text = response.answer] { return refusalIn(text); },
                     [=, text = response.answer](const JobResult<Refusal>& refusal) {
                         answer({text, refusal.error() ? "Silent" : *refusal});
                     });
    });
}

void BottlePost::offer(Action<JSONNode> done) {
    ask("GET", "offer", nullptr, [this, done = std::move(done)](const Reply& reply) {
        JSONNode offer = reply.refusal.empty() ? JSONNode::parse(reply.text) : nullptr;
        // If the answer has an object for the player's language, that one replaces the general
        // offer, its word included.
        JSONNode own = offer[LocalizationHelper::getISO(Localization::language())];
        if (own.isObject()) offer = own;
        // connect() and changeWord() compare with it to tell a word of the player's own from the
        // offered one.
        offeredWord_ = offer["word"].value();
        done(offer);
    });
}

// The island goes over only once the game server has taken the log-in.
JSONNode BottlePost::islandOwner() const {
    std::string known = D::i<GameSettings>()->lastFbUserId();
    // Logged in as B while the game settings still name A, and A is kept as the one before: the
    // island is A's. Once the settings name B, or nobody, the present session counts.
    bool isBefore = !known.empty() && session_["userId"].value() != known &&
                    session_[beforeKey]["userId"].value() == known;
    return isBefore ? session_[beforeKey] : session_;
}

std::string BottlePost::islandName() const { return islandOwner()["name"].value(); }
bool BottlePost::knowsWord() const { return session_[knowsWordKey].asBool(); }

void BottlePost::connect(const std::string& name, const std::string& word, Action<Refusal> done) {
    JSONClass data;
    data["name"] = name;
    data["word"] = word;
    PrivateTexts::add(word);
    ask("POST", "login", data, [=, this, done = std::move(done)](const Reply& reply) {
        JSONNode account = reply.refusal.empty() ? JSONNode::parse(reply.text) : nullptr;
        // An accepted answer without both of them is no log-in and is told as "Silent".
        bool isKnown = !account["userId"].value().empty() && !account["token"].value().empty();
        if (!isKnown) return done(reply.refusal.empty() ? "Silent" : reply.refusal);
        JSONClass session;
        session["name"] = name;
        session["userId"] = account["userId"].value();
        session["token"] = account["token"].value();
        session[knowsWordKey] = word != offeredWord_;
        // Read from the old session before keep() replaces it. When A is followed by B and then C
        // before the game server has taken either, islandOwner() still gives A, so A is passed on
        // and not B.
        if (JSONNode owner = islandOwner(); !owner["userId"].value().empty()) {
            JSONNode before = session[beforeKey].asObject();
            for (const char* key : {"userId", "name"}) before[key] = owner[key].value();
        }
        // Tokens that are still to be ended move to the new session; otherwise they would be lost
        // with the old one.
        if (session_[leftKey].count()) session[leftKey] = session_[leftKey];
        keep(session);
        done("");
        // Those who wait in logIn() get an empty answer, which means success. With nobody waiting
        // the social service is told to log in; the session is already kept by then, so a logIn()
        // from there succeeds at once.
        if (!loggingIn_.empty()) return tellNews({});
        if (auto social = D::i<ISocialNetworkService>()) social->logIn(); // the window was opened by itself
    });
}

void BottlePost::changeWord(const std::string& word, Action<Refusal> done) {
    JSONClass data;
    data["word"] = word;
    PrivateTexts::add(word);
    ask("PUT", "word", data, [=, this, done = std::move(done)](const Reply& reply) {
        if (reply.refusal.empty()) {
            // Changed only after the server has accepted the word, so a refusal leaves the stored
            // state as it was.
            session_[knowsWordKey] = word != offeredWord_;
            keep(session_);
        }
        done(reply.refusal);
    });
}

void BottlePost::logIn(const std::vector<std::string>&, Action<Answer> done) {
    if (session()) return later([done = std::move(done)] { done({}); });
    loggingIn_.push_back(std::move(done));
    // Later callers join the list and share the window and the answer of the first.
    if (loggingIn_.size() > 1) return;
    auto popups = D::i<IPopupManager>();
    if (!popups) return later([this] { tellNews({.error = "there is no screen"}); });
    popups->openPopup(window, {.aborted = [life = std::weak_ptr(life_), this] {
                          if (!life.expired()) later([this] { onWindowClosed(); });
                      }});
}

// If connect() has succeeded before this runs, the list is already empty and nobody hears of a
// cancellation.
void BottlePost::onWindowClosed() { tellNews({.error = "the player doesn't want to", .isCancelled = true}); }

void BottlePost::tellNews(const Answer& answer) {
    // The list is emptied before the calls, so a callback that asks for a log-in again begins a
    // new round and isn't answered by this one.
    for (auto& done : std::exchange(loggingIn_, {})) guarded([&] { done(answer); });
}

void BottlePost::logOut(Action<Answer> done) {
    // The token joins the left ones and is removed in the same save, so a kill can't lose it
    // before the server has heard. The player is logged out here without waiting for that.
    if (auto left = session()) session_[leftKey].asArray().add(left->token);
    session_.remove("token");
    keep(session_);
    endLeftSessions();
    later([done = std::move(done)] { done({}); });
}

// One after the other, until the server has heard of each: who has found this device could go on with it.
void BottlePost::endLeftSessions() {
    // One request at a time: new tokens are added at the end, so the first one is still the one
    // that was sent when the answer removes it. The flag is set only if there is a token, or it
    // would stay set.
    if (!session_[leftKey].count() || std::exchange(isEnding_, true)) return;
    std::string token = session_[leftKey][0].value();
    auto isGone = [life = std::weak_ptr(life_)] { return life.expired(); };
    NetworkRequest::Fields headers{{"Accept", "application/json"}, {"Authorization", "Bearer " + token}},
        fields{{"_method", "post"}, {"data", "{}"}};
    NetworkRequest(headers).send(
        address("logout"), "POST", fields, [=, this](const NetworkResponse& response) {
            if (isGone()) return;
            isEnding_ = false;
            // A 401 says that the token no longer counts, so it is done with as well. A success
            // without whole JSON isn't taken as heard.
            if (response.responseCode == 401 || (response.isSuccess() && JSON::isWhole(response.answer))) {
                session_[leftKey].remove(0);
                keep(session_);
                return endLeftSessions();
            }
            // The flag is already down, so a log-out during the pause tries at once. The delayed
            // call returns if the list is empty or a request is under way by then.
            StepletRunner::immortalInstance()->delayedCall(
                [=, this] {
                    if (!isGone()) endLeftSessions();
                },
                retryPause, true);
        });
}

static SocialSdk::Answer answerOf(const std::string& text, const BottlePost::Refusal& refusal) {
    if (refusal.empty()) return {.text = text};
    return {.error = refusal, .isCancelled = refusal == "Cancelled"};
}

void BottlePost::call(Method method, const std::string& path, const Parameters& parameters,
                      Action<Answer> done) {
    std::string name = method == Method::Get ? "GET" : method == Method::Post ? "POST" : "DELETE", query;
    JSONClass data;
    for (auto& [key, value] : parameters) {
        // The path "me" with fields=name becomes "me?fields=name", and "me?x=1" becomes
        // "me?x=1&fields=name". The query is used only for a GET; the other methods send the same
        // pairs as data.
        query += (query.empty() && path.find('?') == path.npos ? "?" : "&") + Web::escape(key) + "=" +
                 Web::escape(value);
        data[key] = value;
    }
    ask(name, "graph/" + path + (method == Method::Get ? query : ""), data,
        [done = std::move(done)](const Reply& reply) { done(answerOf(reply.text, reply.refusal)); });
}

void BottlePost::request(const AppRequest& request, Action<Answer> done) {
    // Indexed by the action's number, so the order must stay that of its enum.
    static constexpr const char* actions[] = {"send", "askfor", "turn"};
    JSONClass data;
    data["message"] = request.message;
    // What isn't set is left out of the data, not sent as an empty value.
    if (!request.to.empty()) data["to"] = ListJsonExtensions::toJson(request.to);
    if (!request.excluded.empty()) data["excluded"] = ListJsonExtensions::toJson(request.excluded);
    if (request.mostRecipients) data["mostRecipients"] = *request.mostRecipients;
    if (!request.data.empty()) data["data"] = request.data;
    if (!request.title.empty()) data["title"] = request.title;
    if (request.action) data["action"] = actions[int(*request.action)];
    if (!request.objectId.empty()) data["objectId"] = request.objectId;
    ask("POST", "requests", data,
        [done = std::move(done)](const Reply& reply) { done(answerOf(reply.text, reply.refusal)); });
}

}
