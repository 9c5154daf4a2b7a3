#include "social/consent/Deletion.h"

#include "app/focus/QuietMoment.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPlayerConsent.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/entities/Player.h"
#include "engine/base/Awaited.h"
#include "engine/scene/Time.h"
#include "net/AsyncServerRequest.h"
#include "net/CommonAuthorizationServerApi.h"
#include "net/ModificationsSyncServerApi.h"
#include "net/UserInteractionServerApi.h"
#include "social/consent/ClearProgress.h"
#include "ui/popups/IPopupManager.h"
#include "ui/popups/QuestionPopupInvoker.h"

namespace game {

DESCRIBE(Deletion) { d.implements<IStartService>().creates<IStartService>(); }

namespace {

constexpr std::string_view dataWord = "data", progressWord = "progress"; // the server's, too

// What has been begun. With a question mark the server didn't answer, and the player was told that nothing has changed.
std::filesystem::path note() { return FileUtils::getSandBoxPathToFile("deletion"); }

void write(Deletion::What what, bool isDoubtful) {
    std::string text(what == Deletion::What::Data ? dataWord : progressWord);
    FileWriter::writeNow(note(), text + (isDoubtful ? "?" : ""));
}

std::optional<Deletion::What> whatOf(std::string_view text) {
    if (text.starts_with(dataWord)) return Deletion::What::Data;
    if (text.starts_with(progressWord)) return Deletion::What::Progress;
    return {};
}

}

void Deletion::make() {
    ComponentProvider::registerComponent<Deletion>(shared_from_this());
    session_ = serverApi<CommonAuthorizationServerApi>();
    if (!session_) return;
    session_->deletedElsewhere.add({this, &Deletion::onDeletedElsewhere});
    auto begun = FileWriter::read(note());
    if (auto what = whatOf(begun.value_or("")))
        StepletRunner::immortalInstance()->runSteplet(begun->ends_with("?") ? settle(*what) : goOn(*what));
}

void Deletion::sayNoInternet() { D::i<IPopupManager>()->openPopup(noInternetPopup); }

void Deletion::begin(What what, Action<> failed) {
    StepletRunner::immortalInstance()->runSteplet(run(what, std::move(failed)));
}

// What is sent from now on would be there again after the end.
Steplet Deletion::run(What what, Action<> failed) {
    if (!session_) co_yield forgetHere(what); // nobody else has anything
    if (!session_ || isRunning_) co_return;
    isRunning_ = true;
    Lock screen = D::i<IUILocker>()->lockGui(false), silence = Player::data()->holdSending();
    if (what == What::Progress)
        Player::data()->doModificationsSyncFromServer(false); // what was bought on other devices stays, too
    double end = Time::real() + patience;
    while ((Player::data()->isSending() || Player::data()->isServerSyncInProgress()) && Time::real() < end)
        co_yield nullptr;
    bool isAsked = Time::real() < end;
    auto isForgotten = std::make_shared<bool>(false);
    if (isAsked) {
        write(what, false);
        co_yield askServer(what, end - Time::real(), isForgotten);
    }
    isRunning_ = false;
    screen.release();
    if (*isForgotten || isForgottenThere_) {
        co_yield forgetHere(what);
        co_return;
    }
    if (isAsked) write(what, true);
    failed();
    session_->login(false);
    if (isAsked) co_yield settle(what);
}

Steplet Deletion::askServer(What what, double seconds, std::shared_ptr<bool> isForgotten) {
    auto api = serverApi<UserInteractionServerApi>();
    Awaited<> answer;
    ServerApiCallbacks callbacks{{[=](const JSONNode&) {
                                     *isForgotten = true;
                                     answer();
                                 }},
                                 {[=](const ServerApiError& error) {
                                     DebugConsole::log("Deletion: " + error.description, LogType::Warning);
                                     answer();
                                 }}};
    if (what == What::Data)
        api->deleteUserInfoFromServer(callbacks, seconds);
    else
        api->deleteUserProgressFromServer(callbacks, seconds);
    for (double end = Time::real() + seconds; !answer.hasCome() && Time::real() < end;) co_yield nullptr;
}

// The player has agreed before the last end of the program.
Steplet Deletion::goOn(What what) {
    Lock silence = Player::data()->holdSending();
    auto isForgotten = std::make_shared<bool>(false);
    for (;;) {
        while (session_->currentSessionState() != SessionState::Opened) co_yield nullptr;
        co_yield askServer(what, patience, isForgotten);
        if (*isForgotten) break;
        co_yield RealSeconds{retryPause};
    }
    co_yield forgetHere(what);
}

// The server may have done as asked. Of a player who was deleted it says so at the log-in, of a progress it has nothing left.
Steplet Deletion::settle(What what) {
    Lock silence = Player::data()->holdSending();
    auto changes = serverApi<ModificationsSyncServerApi>();
    std::optional<bool> isThere;
    while (!isThere) {
        while (session_->currentSessionState() != SessionState::Opened) co_yield nullptr;
        if (what == What::Data) break;
        AsyncServerRequest request([&](const ServerApiCallbacks& callbacks) {
            changes->getModificationsFromServer("[]", true, callbacks);
        });
        co_yield request;
        if (request.hasError())
            co_yield RealSeconds{retryPause};
        else
            isThere = request.response()["modifications"].count() > 0;
    }
    if (isThere.value_or(true)) {
        FileWriter::deleteFile(note());
        co_return;
    }
    co_yield forgetHere(what);
}

void Deletion::onDeletedElsewhere(const std::string& word) {
    auto what = whatOf(word);
    if (!what || Wipe::hasRunLast()) return;
    isForgottenThere_ = true;
    if (isRunning_) return; // it will be seen there
    bool isOwn = whatOf(FileWriter::read(note()).value_or("")) == what;
    StepletRunner::immortalInstance()->runSteplet(isOwn ? forgetHere(*what) : askPlayer(*what));
}

Steplet Deletion::askPlayer(What what) {
    co_yield QuietMoment();
    bool isAll = what == What::Data;
    auto question = D::i<QuestionPopupInvoker>()->localizedAsk(
        {isAll ? "deleted_data_elsewhere" : "deleted_progress_elsewhere", "delete_here_no",
         "delete_here_yes"});
    co_yield question.steplet();
    if (!question.result() || question.result().to<int>() != 1) co_return; // also when the window is closed
    if (isAll)
        co_yield forgetHere(what);
    else
        session_->takeNewProgress();
}

Steplet Deletion::forgetHere(What what) {
    while (SceneLoaderManager::instance()->isLoading())
        co_yield nullptr; // which would take the last window along
    if (Wipe::hasRunLast()) co_return;
    if (session_) session_->end();
    auto network = D::i<ISocialNetworkService>();
    if (what == What::Data && network) network->logOut(); // its kit has a memory of its own
    auto consent = D::i<IPlayerConsent>();
    if (what == What::Data && consent) consent->withdraw(); // so nothing is counted any more
    constexpr double pause = 5;                             // the disk may be full
    while (!(what == What::Data ? ClearProgress::forgetPlayer() : ClearProgress::forget()))
        co_yield RealSeconds{pause};
    std::string last =
        what == What::Data ? "SettingsPopup/deleteDataDone" : "SettingsPopup/deleteProgressDone";
    auto popups = D::i<IPopupManager>();
    if (auto open = popups->activePopup()) popups->closePopup(open, true);
    for (;; co_yield RealSeconds{0.2}) // whatever else comes by itself lies below it
        if (!popups->isPopupOpening() && !popups->isPopupActive(last)) popups->openPopup(last);
}

}
