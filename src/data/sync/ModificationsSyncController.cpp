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
    auto servers = D::I<IServerApiManager>();
    return servers ? servers->GetServerApi<ModificationsSyncServerApi>() : nullptr;
}

void ModificationsSyncController::Start() {
    if (!timer_.isRunning())
        timer_ = StepletRunner::ImmortalInstance()->RunSteplet(sendRegularly(weak_from_this()));
}

Steplet ModificationsSyncController::sendRegularly(std::weak_ptr<ModificationsSyncController> controller) {
    for (;;) {
        co_yield RealSeconds{TIMED_SYNC_INTERVAL};
        if (auto self = controller.lock()) self->SendToServer();
    }
}

void ModificationsSyncController::SendToServer() {
    auto api = server();
    if (isSending_ || !timer_.isRunning() || !api || !api->CanSend() || storage_.IsEmpty()) return;
    isSending_ = true;
    ModificationsSyncStarted.raise();
    saveAndSend();
}

// What the server has learnt must never be missing here, so it is on the disk before it is sent.
void ModificationsSyncController::saveAndSend() {
    JSONArray sending = storage_.TakeForSending();
    auto api = server();
    if (!sending.Count() || !api) return finishSending(!sending.Count());
    progress_->Save({this, [=, this](bool isSaved) {
                         if (!isSaved) return finishSending(false);
                         api->SendModificationsToServer(
                             sending.ToString(),
                             {{this, [=, this](const JSONNode& answer) { onSent(sending, answer); }},
                              {this, [this] { finishSending(false); }}});
                     }});
}

void ModificationsSyncController::onSent(const JSONArray& sent, const JSONNode& answer) {
    if (answer["received"].AsInt() != sent.Count()) {
        DebugConsole::Log("Server reported wrong received amount", LogType::Error);
        return finishSending(false);
    }
    storage_.DeleteModificationsFromStorage(sent);
    saveAndSend();
}

void ModificationsSyncController::finishSending(bool isAllSent) {
    isSending_ = false;
    ModificationsSyncCompleted.raise(isAllSent);
}

void ModificationsSyncController::GetFromServer(bool fullReload, Action<std::optional<Received>> done) {
    auto api = server();
    if (!api || !api->CanFetch()) return done({});
    JSONArray latest;
    for (auto& [device, id] : storage_.GetLatestAppliedIDs()) {
        JSONClass one;
        one["device_id"] = device;
        one["last_modification"] = Text::toText(fullReload ? 0 : id);
        latest.Add(one);
    }
    auto finish = [this, done](std::optional<Received> received) {
        StepletRunner::ImmortalInstance()->RunSteplet(deliver(std::move(received), done));
    };
    api->GetModificationsFromServer(
        latest.ToString(), fullReload,
        {{this, [=, this](const JSONNode& answer) { finish(read(answer, fullReload)); }},
         {this, [=](const ServerApiError& error) {
              DebugConsole::Log("Failed to get modifications from server " + error.ToString(),
                                LogType::Error);
              finish({});
          }}});
}

std::optional<ModificationsSyncController::Received> ModificationsSyncController::read(
    const JSONNode& answer, bool fullReload) const {
    JSONNode list = answer["modifications"];
    if (!list.IsArray() && (fullReload || list != nullptr)) return {};
    Received received;
    for (auto& json : list.Childs()) {
        std::string device = json["device_id"].Value();
        int id = json["id"].AsInt();
        if (!fullReload && storage_.IsApplied(device, id)) continue;
        received.modifications.push_back(json);
        received.ids[device] = std::max(received.ids[device], id);
    }
    return received;
}

Steplet ModificationsSyncController::deliver(std::optional<Received> received,
                                             Action<std::optional<Received>> done) {
    auto allowance = D::I<IServerSyncAllowanceContainer>();
    while (allowance && !allowance->IsServerSyncAllowed()) co_yield nullptr;
    done(received);
}

void ModificationsSyncController::ShowSyncWarning(const std::string& overrideMessage) {
    StopSyncWarning();
    warningToast_ =
        Toast::Log(overrideMessage.empty() ? Localization::Get("progress_loading") : overrideMessage,
                   Toast::LogLevel::Warning, std::numeric_limits<float>::infinity());
}

void ModificationsSyncController::StopSyncWarning() {
    if (warningToast_) Toast::StopLog(*warningToast_);
    warningToast_.reset();
}

}
