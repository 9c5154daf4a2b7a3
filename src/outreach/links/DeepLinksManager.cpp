/*
 * Leads a link from the click to the gift that is paid. A receiver's link is cut down to its id,
 * stored in waiting_ and queued; lookUp() asks the server about one id after another, and
 * onAnswer() makes an action of the reply or drops the link. tryExecuteDeepLinkAction() runs one
 * action at a time, and onCompleted() sees to the claim and tells the server. Only forget() takes
 * an id out of waiting_, so whatever stops halfway is asked again at the next start.
 */
#include "outreach/links/DeepLinksManager.h"

#include "core/eventbus/GameEvents.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/IServerApiManager.h"
#include "core/steplets/StepletRunner.h"
#include "engine/device/Prefs.h"
#include "goods/claims/PlayerWallet.h"
#include "net/AsyncServerRequest.h"
#include "net/DeeplinksServerApi.h"
#include "telemetry/Events.h"

namespace game {

DESCRIBE(DeepLinksManager) { d.implements<IStartService>().creates<IStartService>(); }

static void tell(const std::string& text) { DebugConsole::log("DeepLinks", text); }

void DeepLinksManager::make() {
    ComponentProvider::registerComponent<DeepLinksManager>(shared_from_this());
    receiversCollection_->currentDeepLinksUpdated.add({this, &DeepLinksManager::onLinksUpdated});
    receiversCollection_->init();
}

// Links left from earlier runs go first and pass the same check as fresh ones; "id=" gives them
// the form it wants.
void DeepLinksManager::onDataLoaded() {
    for (auto& [id, receiver] : JSON::objectOf(Prefs::getText(waitingLinksPref)).members())
        if (!parseDeepLinkString("id=" + id).empty()) add(id, receiver.value());
    checkForNewDeepLinks();
}

std::string DeepLinksManager::getEncryptedLinkPart(const std::string& fullLink) {
    // The query goes first, as it may hold slashes: with "?from=a/b" left on, the last slash would
    // give "b".
    std::string path = fullLink.substr(0, fullLink.find('?'));
    size_t slash = path.rfind('/');
    return slash == path.npos ? "" : path.substr(slash + 1);
}

std::string DeepLinksManager::parseDeepLinkString(const std::string& link) {
    auto parts = Text::split(link, "=");
    auto isPlain = [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '-' ||
               c == '_';
    };
    // Only the part behind "=" is checked: "gift=welcome" gives "welcome" too, while "id=a=b" has
    // three parts and gives nothing.
    bool isId = parts.size() == 2 && parts[1].size() <= longestId && std::ranges::all_of(parts[1], isPlain);
    return isId ? parts[1] : "";
}

void DeepLinksManager::onLinksUpdated() {
    for (auto& receiver : receiversCollection_->deepLinkReceivers()) {
        std::string link = receiver->takeClickedLink();
        if (link.empty()) continue;
        std::string id = parseDeepLinkString(getEncryptedLinkPart(link));
        if (id.empty())
            tell("no link of this game: " + link.substr(0, 100));
        else
            add(id, receiver->receiverName);
    }
}

// One that the player has closed without taking anything begins again.
void DeepLinksManager::add(const std::string& id, const std::string& receiver) {
    // A full list refuses only new ids; one that already waits may be clicked again.
    if (waiting_.size() >= mostWaitingLinks && !waiting_.contains(id)) return tell("too many links wait");
    bool isOnItsWay =
        std::ranges::count(deepLinkStrings_, id) ||
        std::ranges::any_of(deepLinks_, [&](auto& one) { return one->id() == id && !one->isFinished(); });
    if (isOnItsWay) return;
    waiting_[id] = receiver;
    save();
    deepLinkStrings_.push_back(id);
    if (!lookUp_.isRunning() && serverApi<DeeplinksServerApi>())
        lookUp_ = StepletRunner::immortalInstance()->runSteplet(lookUp());
}

// One after the other. What gets no answer is asked again later, and at the next start.
Steplet DeepLinksManager::lookUp() {
    constexpr double firstPause = 30, longestPause = 3600;
    double pause = firstPause;
    while (!deepLinkStrings_.empty()) {
        // The id stays at the front until its answer is here, so add() sees it as on its way and
        // doesn't queue it twice.
        std::string id = deepLinkStrings_.front();
        auto api = serverApi<DeeplinksServerApi>();
        AsyncServerRequest request(
            [&](ServerApiCallbacks callbacks) { api->getDeepLinkInfo(std::move(callbacks), id); });
        co_yield request;
        auto prefs = D::i<IPersistentPrefs>(); // they know what was taken
        while (!prefs->isReady()) co_yield nullptr;
        deepLinkStrings_.pop_front();
        if (!request.hasError()) {
            guarded([&] { onAnswer(id, request.response()); });
            continue;
        }
        tell("the server didn't say what " + id + " is for");
        // Failed ids go to the back, and the pause doubles with each failure until the queue is
        // empty: 30, 60, 120 and so on to 1920, then 3600 instead of 3840.
        deepLinkStrings_.push_back(id);
        co_yield RealSeconds{pause};
        pause = std::min(pause * 2, longestPause);
    }
}

void DeepLinksManager::onAnswer(const std::string& id, const JSONNode& answer) {
    if (!answer.isObject() || JSON::isNull(answer, "typeOf")) return forget(id, "is unknown");
    if (!JSON::isNull(answer, "used")) return forget(id, "was used before");
    if (isDeepLinkUsed(id)) return markAsUsed(id); // the server hasn't heard of it
    auto action = AbstractDeepLinkAction::create(answer["typeOf"].value(), answer, id);
    if (!action) return forget(id, "is for another version of the game");
    deepLinks_.push_back(action);
    notify(DeepLinkReceived{{id, action->typeOf()}, waiting_[id]});
}

bool DeepLinksManager::isDeepLinkUsed(const std::string& id) {
    return Claims::isPaid(AbstractDeepLinkAction::claimOf(id));
}

bool DeepLinksManager::isAvailable(const AbstractDeepLinkAction& link) const {
    return !hasActiveAction_ && !link.isFinished() && !isDeepLinkUsed(link.id());
}

DeepLinksManager::DeepLink DeepLinksManager::tryExecuteDeepLinkAction(const DeepLink& action,
                                                                      Action<> callback) {
    const char* obstacle = hasActiveAction_                   ? "Another deeplink action in progress"
                           : action->isExecutedSuccessfully() ? "Cant execute used deeplink"
                                                              : nullptr;
    if (obstacle) {
        DebugConsole::log("DeepLinks", obstacle, LogType::Error);
        callback();
        return nullptr;
    }
    const Action<DeepLink, bool> completed{this, &DeepLinksManager::onCompleted};
    // The flag and the subscription must stand before the start: execute() may finish at once, and
    // onCompleted() would then be missed and the flag stay set.
    hasActiveAction_ = true;
    action->actionCompleted.add(completed);
    if (action->tryStartAction(callback)) return action;
    // An action that ended without success comes here: it passes the check above, but can't start
    // twice. The callback was handed over as a copy, so it can still be called.
    action->actionCompleted.remove(completed);
    hasActiveAction_ = false;
    callback();
    return nullptr;
}

// The server hears of it once nothing can take it away any more.
void DeepLinksManager::onCompleted(const DeepLink& action, bool result) {
    hasActiveAction_ = false;
    // A gift that was closed untaken stays in waiting_; the next click or start fetches a new
    // action for it.
    if (!result) return;
    const std::string& id = action->id();
    if (!isDeepLinkUsed(id)) D::i<IPersistentPrefs>()->setInt(AbstractDeepLinkAction::claimOf(id), 1);
    // The id is copied into the call, since the action may be gone by the time the wallet is
    // saved.
    PlayerWallet::whenSaved({this, [this, id] { markAsUsed(id); }});
    notify(DeepLinkUsed{{id, action->typeOf()}});
}

void DeepLinksManager::markAsUsed(const std::string& id) {
    // Without an answer that names the id, the link stays in waiting_, and onAnswer() deals with
    // it again at the next start.
    auto answered = [this](const JSONNode& answer) {
        if (std::string used = answer["id"].value(); !used.empty()) forget(used, "is taken");
    };
    if (auto api = serverApi<DeeplinksServerApi>())
        api->markDeepLinkAsUsed({.success = {this, answered}, .fail = {}}, id);
}

void DeepLinksManager::forget(const std::string& id, const std::string& reason) {
    tell("the link " + id + " " + reason);
    waiting_.erase(id);
    save();
}

void DeepLinksManager::save() const {
    JSONClass links;
    for (auto& [id, receiver] : waiting_) links[id] = receiver;
    Prefs::setText(waitingLinksPref, links.toString());
    Prefs::save();
}

}
