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
    auto servers = D::i<IServerApiManager>();
    return servers ? servers->getServerApi<ModificationsSyncServerApi>() : nullptr;
}

void ModificationsSyncController::start() {
    if (!timer_.isRunning())
        timer_ = StepletRunner::immortalInstance()->runSteplet(sendRegularly(weak_from_this()));
}

Steplet ModificationsSyncController::sendRegularly(std::weak_ptr<ModificationsSyncController> controller) {
    for (;;) {
        co_yield RealSeconds{timedSyncInterval};
        if (auto self = controller.lock()) self->sendToServer();
    }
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
    JSONArray sending = storage_.takeForSending();
    auto api = server();
    if (!sending.count() || !api) return finishSending(!sending.count());
    progress_->save({this, [=, this](bool isSaved) {
                         if (!isSaved) return finishSending(false);
                         api->sendModificationsToServer(
                             sending.toString(),
                             {{this, [=, this](const JSONNode& answer) { onSent(sending, answer); }},
                              {this, [this] { finishSending(false); }}});
                     }});
}

void ModificationsSyncController::onSent(const JSONArray& sent, const JSONNode& answer) {
    if (answer["received"].asInt() != sent.count()) {
        DebugConsole::log("Server reported wrong received amount", LogType::Error);
        return finishSending(false);
    }
    storage_.deleteModificationsFromStorage(sent);
    saveAndSend();
}

void ModificationsSyncController::finishSending(bool isAllSent) {
    isSending_ = false;
    modificationsSyncCompleted.raise(isAllSent);
}

void ModificationsSyncController::getFromServer(bool fullReload, Action<std::optional<Received>> done) {
    auto api = server();
    if (!api || !api->canFetch()) return done({});
    JSONArray latest;
    for (auto& [device, id] : storage_.getLatestAppliedIDs()) {
        JSONClass one;
        one["device_id"] = device;
        one["last_modification"] = Text::toText(fullReload ? 0 : id);
        latest.add(one);
    }
    auto finish = [this, done](std::optional<Received> received) {
        StepletRunner::immortalInstance()->runSteplet(deliver(std::move(received), done));
    };
    api->getModificationsFromServer(
        latest.toString(), fullReload,
        {{this, [=, this](const JSONNode& answer) { finish(read(answer, fullReload)); }},
         {this, [=](const ServerApiError& error) {
              DebugConsole::log("Failed to get modifications from server " + error.toString(),
                                LogType::Error);
              finish({});
          }}});
}

std::optional<ModificationsSyncController::Received> ModificationsSyncController::read(
    const JSONNode& answer, bool fullReload) const {
    JSONNode list = answer["modifications"];
    if (!list.isArray() && (fullReload || list != nullptr)) return {};
    Received received;
    for (auto& json : list.childs()) {
        std::string device = json["device_id"].value();
        int id = json["id"].asInt();
        if (!fullReload && storage_.isApplied(device, id)) continue;
        received.modifications.push_back(json);
        received.ids[device] = std::max(received.ids[device], id);
    }
    return received;
}

Steplet ModificationsSyncController::deliver(std::optional<Received> received,
                                             Action<std::optional<Received>> done) {
    auto allowance = D::i<IServerSyncAllowanceContainer>();
    while (allowance && !allowance->isServerSyncAllowed()) co_yield nullptr;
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
