#include "data/sync/ModificationsSyncController.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/IServerSyncAllowanceContainer.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "net/ModificationsSyncServerApi.h"

namespace game {

std::shared_ptr<ModificationsSyncServerApi> ModificationsSyncController::server() {
    return serverApi<ModificationsSyncServerApi>();
}

bool ModificationsSyncController::mayApply() {
    auto allowance = D::i<IServerSyncAllowanceContainer>();
    return !allowance || allowance->isServerSyncAllowed();
}

Steplet ModificationsSyncController::callRegularly(Action<> send) {
    while (!send.isOver()) {
        co_yield RealSeconds{timedSyncInterval};
        isServerFailing_ = false;
        send();
    }
}

void ModificationsSyncController::start(Action<> send) {
    if (!timer_.isRunning())
        timer_ = StepletRunner::immortalInstance()->runSteplet(callRegularly(std::move(send)));
}

void ModificationsSyncController::sendToServer() {
    auto api = server();
    if (isSending_ || !timer_.isRunning() || !api || !api->canSend() || storage_.isEmpty()) return;
    isSending_ = true;
    modificationsSyncStarted.raise();
    saveAndSend();
}

// What the server has learnt must never be missing here, so it is on the disk before it is sent.
void ModificationsSyncController::saveAndSend() {
    if (hold.isLocked()) return finishSending(false);
    JSONArray sending = storage_.takeForSending();
    constexpr int forTrying = 20; // then a server in trouble doesn't get all that waits each time
    while (wasRefused_ && sending.count() > forTrying) sending.remove(sending.count() - 1);
    auto api = server();
    if (!sending.count() || !api) return finishSending(!sending.count());
    progress_->save({this, [=, this](bool isSaved) {
                         if (!isSaved) return finishSending(false);
                         api->sendModificationsToServer(
                             sending.toString(),
                             {{this, [=, this](const JSONNode& answer) { onSent(sending, answer); }},
                              {this, &ModificationsSyncController::onRefused}});
                     }});
}

void ModificationsSyncController::onSent(const JSONArray& sent, const JSONNode& answer) {
    if (answer["received"].asInt() != sent.count()) {
        DebugConsole::log("Server reported wrong received amount", LogType::Warning);
        return onRefused();
    }
    isServerFailing_ = wasRefused_ = false;
    if (storage_.deleteModificationsFromStorage(sent)) progress_->save({});
    saveAndSend();
}

void ModificationsSyncController::onRefused() {
    isServerFailing_ = wasRefused_ = true;
    finishSending(false);
}

void ModificationsSyncController::finishSending(bool isAllSent) {
    isSending_ = false;
    modificationsSyncCompleted.raise(isAllSent);
}

// There are more gifts with each day. Their names follow only if the server has come to another sum.
void ModificationsSyncController::ask(bool fullReload, bool namesGifts,
                                      Action<std::optional<Received>> done) {
    auto api = server();
    if (!api || !api->canFetch(fullReload)) return done({});
    JSONArray latest;
    auto add = [&](const std::string& device, const std::string& last) {
        JSONClass one;
        one["device_id"] = device;
        one["last_modification"] = last;
        latest.add(one);
    };
    for (auto& [device, id] : storage_.getLatestAppliedIDs())
        if (namesGifts || !FileModificationsStorage::isGift(device))
            add(device, Text::toText(fullReload ? 0 : id));
    if (!namesGifts) add("gifts", Text::toText(storage_.sumOfGifts()));
    auto finish = [this, done, fullReload](std::optional<Received> received) {
        isServerFailing_ = !received;
        // That the server has nothing changes nothing here, and may not be true any more when a window is closed.
        if (!fullReload || (received && received->empty() && storage_.staysIfServerIsEmpty()))
            return done(std::move(received));
        StepletRunner::immortalInstance()->runSteplet(deliver(std::move(received), done));
    };
    api->getModificationsFromServer(
        latest.toString(), fullReload,
        {{this,
          [=, this](const JSONNode& answer) {
              if (!namesGifts && answer["needsGifts"].asBool()) return ask(fullReload, true, done);
              finish(read(answer, fullReload));
          }},
         {this, [=](const ServerApiError& error) {
              DebugConsole::log("Failed to get modifications from server: " + error.type, LogType::Warning);
              finish({});
          }}});
}

void ModificationsSyncController::expectServerProgress(ServerProgress progress, bool mayBeEmpty) {
    auto api = server();
    bool isSessionOpen = api && api->canSend();
    storage_.expectServerProgress(progress, mayBeEmpty,
                                  isSessionOpen && progress == ServerProgress::Replaces);
}

std::optional<ModificationsSyncController::Received> ModificationsSyncController::read(const JSONNode& answer,
                                                                                       bool fullReload) {
    JSONNode list = answer["modifications"];
    auto changes = list.childs();
    if (fullReload && list.isArray() && !changes.empty() && storage_.isOnlyAsking()) {
        storage_.keepProgress();
        return {};
    }
    // Nothing is sent before it is known which of this device's changes have arrived.
    bool isWhole = (list.isArray() && std::ranges::all_of(changes, ModificationInfo::isAttributed)) ||
                   (list == nullptr && !fullReload);
    if (fullReload)
        isWhole = isWhole && std::ranges::all_of(changes, ModificationInfo::isComplete) &&
                  storage_.isExpectedProgress(changes);
    if (isWhole && fullReload && storage_.isRefused(changes)) {
        DebugConsole::log("The server's progress is shorter than the one here, which stays",
                          LogType::Warning);
        storage_.refuseProgress();
        return {};
    }
    if (isWhole) return changes;
    DebugConsole::log("The server's changes aren't whole", LogType::Warning);
    return {};
}

Steplet ModificationsSyncController::deliver(std::optional<Received> received,
                                             Action<std::optional<Received>> done) {
    while (!mayApply()) co_yield nullptr;
    done(received);
}

void ModificationsSyncController::showSyncWarning(const std::string& overrideMessage) {
    stopSyncWarning();
    warningToast_ =
        Toast::log(overrideMessage.empty() ? Localization::get("progress_loading") : overrideMessage,
                   Toast::LogLevel::Warning, std::numeric_limits<float>::infinity());
}

void ModificationsSyncController::stopSyncWarning() {
    if (warningToast_) Toast::stopLog(*warningToast_);
    warningToast_.reset();
}

}
