/*
 * Takes the player through log-in and log-out, first at the social network and then at the game
 * server, and lets the server's progress in. Log-ins lead to follow(), which opens the server
 * session anew and ends in finish() or, when refused, in a log-out. isLocked_ admits one such
 * operation at a time: it is set before the routine starts, and the routine clears it on its way
 * out. isLate_ marks a server log-in that may still succeed by itself. Beside this, a finished
 * sync starts reloadIfBroken(), and received progress starts reopenLobby().
 */
#include "app/login/ModulesController.h"

#include "app/focus/QuietMoment.h"
#include "app/login/Events.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/IUserDataReloader.h"
#include "core/ports/Toast.h"
#include "core/settings/GameSettings.h"
#include "data/entities/Player.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"
#include "net/social/SocialClientSwitcher.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(ModulesController) { d.base<Scriptlet>().implements<IStartService>(); }

// Without a locker the lock is empty, so callers can hold and release it all the same.
static Lock lockScreen() {
    auto screen = D::i<IUILocker>();
    return screen ? screen->lockGui(false) : Lock();
}

static void say(const char* text) {
    constexpr float seconds = 4;
    Toast::log(Localization::get(text), Toast::LogLevel::Debug, seconds);
}

void ModulesController::make() {
    ComponentProvider::registerComponent<ModulesController>(this);
    session_ = serverApi<CommonAuthorizationServerApi>();
    // Without a session none of the handlers below is hooked up. login() still works with the
    // network alone, and follow() then leaves out the server.
    if (!session_) return;
    auto network = D::i<ISocialNetworkService>();
    if (network) network->loginCompleted().add({this, &ModulesController::onNetworkLogin});
    checker_ = std::make_shared<BaseBrokenUserDataChecker>();
    checker_->init(session_);
    session_->loginSuccessCompletedEvent().add({this, &ModulesController::onSessionOpened});
    subscribe<ProgressReceived>({this, &ModulesController::onProgressReceived});
    Player::data()->modificationsFromServerSynced.add({this, &ModulesController::onServerSynced});
    if (!network || !network->isLogIn()) return;
    isLocked_ = true; // as since the last run
    startSteplet(follow(true));
}

// True means that the log-in has begun, not that it worked; that is told later by
// sessionOperationCompleted.
bool ModulesController::login(bool automatic, const std::string& networkTag) {
    auto network = D::i<ISocialNetworkService>();
    if (isLocked_ || !network) {
        DebugConsole::log(isLocked_ ? "Login: locked" : "Login: there is no network", LogType::Error);
        return false;
    }
    DebugConsole::log(Text::format("Login: automatic:{0} requiredNetworkTag:{1} currentNetworkTag:{2}",
                                   automatic, networkTag, network->socialNetworkTag()));
    isLocked_ = true;
    // A late answer to an earlier try mustn't be reported as the success of this one.
    isLate_ = false;
    startSteplet(logIn(automatic, networkTag));
    return true;
}

bool ModulesController::logout() {
    if (isLocked_ || !D::i<ISocialNetworkService>()) {
        DebugConsole::log("Logout: locked", LogType::Warning);
        return false;
    }
    DebugConsole::log("Logout");
    isLocked_ = true;
    startSteplet(logOut(false));
    return true;
}

// The player may take as long as he likes in the network's own window.
Steplet ModulesController::logIn(bool isAutomatic, std::string networkTag) {
    Answer answer;
    if (!networkTag.empty() && networkTag != D::i<ISocialNetworkService>()->socialNetworkTag())
        co_yield switchNetwork(networkTag, answer);
    // An answer that is there already is the failure of the switch, and the network isn't asked.
    if (!answer.hasCome()) co_yield askNetwork(isAutomatic, answer);
    if (*answer == LoginFailReason::Success)
        co_yield follow(isAutomatic);
    else
        onLoginFailed(isAutomatic, *answer);
}

// Answers only when the new one can't be asked.
Steplet ModulesController::switchNetwork(std::string tag, Answer answer) {
    auto switcher = D::i<SocialClientSwitcher>();
    auto factory = D::i<SocialClientFactory>();
    if (!switcher || !factory) {
        answer(LoginFailReason::Unknown);
        co_return;
    }
    DebugConsole::log("ReInitSyncComponents");
    switcher->switchClient(factory->getClient(tag));
    Awaited<bool> isThere;
    Action<bool> listener(isThere);
    // Added before init(), so that a client which is ready at once isn't missed.
    switcher->initCompleted().add(listener);
    switcher->init();
    for (double end = Time::real() + patience; !isThere.hasCome() && Time::real() < end;) co_yield nullptr;
    switcher->initCompleted().remove(listener);
    // Raised even if the new client didn't start, since the old one has been replaced by then.
    socialNetworkChanged.raise();
    // No word within the time counts as a failure. After a success the answer stays open, and
    // logIn() goes on to ask the network.
    if (!isThere.valueOr(false)) answer(LoginFailReason::Unknown);
}

Steplet ModulesController::askNetwork(bool isAutomatic, Answer answer) {
    auto network = D::i<ISocialNetworkService>();
    notify(SocialLoginBegin{network->socialNetworkTag()});
    Action<bool, LoginFailReason, std::string> listener(
        [answer](bool isSuccess, LoginFailReason reason, const std::string&) {
            // logIn() goes by the reason alone, so a failure that carries the reason Success would
            // pass for a log-in. It becomes Unknown.
            bool isOdd = !isSuccess && reason == LoginFailReason::Success;
            answer(isSuccess ? LoginFailReason::Success : isOdd ? LoginFailReason::Unknown : reason);
        });
    network->loginCompleted().add(listener);
    network->logIn();
    // The limit holds for automatic log-ins only. One that the player began waits until the
    // network answers.
    for (double end = Time::real() + patience; !answer.hasCome() && (!isAutomatic || Time::real() < end);)
        co_yield nullptr;
    network->loginCompleted().remove(listener);
    if (!answer.hasCome()) answer(LoginFailReason::Unknown);
    notify(SocialLoginComplete{network->socialNetworkTag()});
}

// The network's window can be opened by itself, too.
void ModulesController::onNetworkLogin(bool isSuccess, LoginFailReason, const std::string&) {
    // While the lock is set, the running operation sees to the log-in itself; a second follow()
    // would ask the server twice.
    if (!isSuccess || isLocked_) return;
    isLocked_ = true;
    isLate_ = false;
    startSteplet(follow(D::i<GameSettings>()->fbFakeLogin()));
}

// The network knows the player, and the game server has to learn it.
Steplet ModulesController::follow(bool isAutomatic) {
    auto settings = D::i<GameSettings>();
    settings->setLastSocialNetworkTag(D::i<ISocialNetworkService>()->socialNetworkTag());
    settings->setFbFakeLogin(true);

    Lock screen;
    if (!isAutomatic) screen = lockScreen();
    // One limit for the server's answer and the sync in finish(): what the first uses up is
    // missing from the second.
    double end = Time::real() + patience;
    // Starts as Opened, so that without a session the network's log-in is enough.
    auto outcome = std::make_shared<Outcome>(Outcome::Opened);
    if (session_) co_yield askServer(end, outcome);
    if (*outcome == Outcome::Opened) {
        co_yield finish(end, std::move(screen));
        co_return;
    }
    // Cleared before the events are raised, so that a listener may begin a new log-in at once.
    isLocked_ = false;
    isLate_ = *outcome == Outcome::NoAnswer; // it opens by itself, later
    screen.release();
    DebugConsole::log("The game server hasn't taken the log-in", LogType::Warning);
    if (!isAutomatic) say(isLate_ ? "login_later" : "sync_error");
    stateChangeFailed.raise();
    sessionOperationCompleted.raise(false);
    // Asked again, because a listener may have begun something just now, which a log-out would
    // disturb. A late log-in keeps the network, as the server may still open the session.
    if (isLate_ || isLocked_) co_return;
    isLocked_ = true;
    // The server has refused, so the network is left, too, and the two don't contradict each
    // other.
    startSteplet(logOut(true));
}

// Anew, so that the server learns who the player is in the network.
Steplet ModulesController::askServer(double end, std::shared_ptr<Outcome> outcome) {
    // A log-in that is under way is waited for first, or its answer would be taken for the answer
    // to this one.
    auto isBusy = [this] {
        auto state = session_->currentSessionState();
        return state == SessionState::Opening || state == SessionState::WaitingForSync;
    };
    while (isBusy() && Time::real() < end) co_yield nullptr;
    Awaited<Outcome> answer;
    Action<JSONNode> opened([answer](const JSONNode&) { answer(Outcome::Opened); });
    Action<ServerApiError> failed([answer](const ServerApiError& error) {
        // A lost connection can mend itself and counts as NoAnswer, as a timeout does below. Any
        // other error is a refusal and makes follow() log out.
        answer(error == BaseServerApi::networkErrorServerApiError ? Outcome::NoAnswer : Outcome::Refused);
    });
    session_->loginSuccessCompletedEvent().add(opened);
    session_->loginFailedCompletedEvent.add(failed);
    session_->login(false);
    while (!answer.hasCome() && Time::real() < end) co_yield nullptr;
    // Both listeners go also after a timeout; a later opening is then the business of
    // onSessionOpened().
    session_->loginSuccessCompletedEvent().remove(opened);
    session_->loginFailedCompletedEvent.remove(failed);
    *outcome = answer.valueOr(Outcome::NoAnswer);
}

// Who has closed the network's window needs no word about it.
void ModulesController::onLoginFailed(bool isAutomatic, LoginFailReason reason) {
    isLocked_ = false;
    DebugConsole::log("Login operation failed", LogType::Warning);
    bool isCancelled = reason == LoginFailReason::UserCancelled;
    // An automatic try that the player cancels ends in a silent log-out, without a popup and
    // without events.
    if (isAutomatic && isCancelled) {
        isLocked_ = true;
        startSteplet(logOut(true));
        return;
    }
    auto popups = D::i<IPopupManager>();
    // The popup is for a player who asked for the log-in and didn't cancel it. The events below
    // are raised in either case.
    if (!isAutomatic && !isCancelled && popups)
        popups->openPopup("MessagePopup/MessagePopup", {.opened = [](const Ref<Popup>& popup) {
                              std::string reason = Device::online() ? "login_error" : "network_error";
                              popup->objectiveInit({reason, std::string("ok")});
                          }});
    stateChangeFailed.raise();
    sessionOperationCompleted.raise(false);
}

// The device keeps the progress, and it stays the account's.
Steplet ModulesController::logOut(bool isSilent) {
    auto network = D::i<ISocialNetworkService>();
    Lock screen;
    if (!isSilent) screen = lockScreen();
    double end = Time::real() + patience;
    Awaited<> answer;
    Action<bool, std::string> listener(answer);
    network->logoutCompleted().add(listener);
    network->logOut();
    while (!answer.hasCome() && Time::real() < end) co_yield nullptr;
    network->logoutCompleted().remove(listener);
    // The network is asked for its state, since the wait may have run out. While it is still
    // logged in, the flag stays.
    if (!network->isLogIn()) D::i<GameSettings>()->setFbFakeLogin(false);
    if (isSilent) {
        isLocked_ = false;
        // A silent log-out raises no events: it cleans up after a try whose failure is dealt with
        // already.
        co_return;
    }
    if (session_ && session_->currentSessionState() == SessionState::Opened)
        Player::data()->doModificationsSyncFromServer(false);
    // The lock for the screen moves along, and finish() decides when the player gets it back.
    co_yield finish(end, std::move(screen));
}

// What other devices did still comes in; when that takes long, the player goes on meanwhile.
Steplet ModulesController::finish(double end, Lock screen) {
    // The operation counts as done before the sync is. Another may begin while this routine still
    // waits, so nothing below touches isLocked_ again.
    isLocked_ = false;
    sessionOperationCompleted.raise(true);
    // check_ is waited for as well, because a sync can start a reload that replaces the progress.
    // At the limit the screen is freed even if either still runs.
    while (Time::real() < end && (Player::data()->isServerSyncInProgress() || check_.isRunning()))
        co_yield nullptr;
    screen.release();
    syncOperationCompleted.raise();
}

// One that was on its way before the player connected doesn't know it yet.
void ModulesController::onSessionOpened() {
    auto network = D::i<ISocialNetworkService>();
    // Taken and cleared at once, so one late log-in is reported no more than once.
    bool isLate = std::exchange(isLate_, false);
    // The session fits when there is no network log-in, or when both name the same user. Otherwise
    // it was opened for somebody else or for nobody.
    bool isKnown = !network || !network->isLogIn() || network->user()->id() == session_->socialUserId();
    if (isKnown) {
        D::i<GameSettings>()->setLastFbUserId(session_->socialUserId());
        if (isLate) sessionOperationCompleted.raise(true);
    } else if (!isLocked_) { // else whoever holds it asks the server anew
        isLocked_ = true;
        startSteplet(follow(true));
    }
}

void ModulesController::onServerSynced(bool isSynced) {
    // One check at a time; a sync that ends while one runs starts no second.
    if (isSynced && !check_.isRunning()) check_ = startSteplet(reloadIfBroken());
}

Steplet ModulesController::reloadIfBroken() {
    if (!checker_->isReadyToCheck()) co_return;
    if (checker_->checkProgressLoadNecessity()) {
        // The server's progress takes the place of the one here, so it must have all that was done here.
        auto userData = Player::data();
        // At least one step passes before the first look, so that changes made just now can get on
        // their way.
        do co_yield nullptr;
        while (userData->isSending());
        if (!userData->isAllSent()) co_return; // the next log-in tries again
        DebugConsole::log("ModulesController", "will reload progress");
        Awaited<bool> isChosen, isReloaded;
        D::i<IUserDataReloader>()->choose(ServerProgress::Replaces, false, isChosen);
        co_yield isChosen;
        if (!*isChosen) co_return; // the next log-in tries again
        D::i<IUserDataReloader>()->reload(session_->userId(), isReloaded);
        co_yield isReloaded;
        if (!*isReloaded) co_return;
    }
    // Reached after a reload and also when none was needed. The answer is used up, and later syncs
    // compare nothing until the next log-in.
    checker_->onReloaded();
    syncOperationCompleted.raise();
}

void ModulesController::onProgressReceived(const ProgressReceived& news) {
    // NonRelevantFGDropper loads the lobby itself once its gifts are saved.
    if (news.isBegunAnew) return;
    // News that comes while the lobby waits is gathered. The first two flags stay once set, while
    // the last word counts for the player: joined and then another gives both.
    news_.isJoined |= news.isJoined;
    news_.isAnother |= news.isAnother;
    news_.isOtherPlayer = news.isOtherPlayer;
    // A routine that already waits takes the new flags along.
    if (!reopening_.isRunning()) reopening_ = startSteplet(reopenLobby());
}

// Another scene shows the new progress by itself. What is open belongs to an island that isn't there any more, unless only
// some more has come.
Steplet ModulesController::reopenLobby() {
    auto scenes = SceneLoaderManager::instance();
    auto isInLobby = [&] {
        return !scenes->isLoading() && SceneLoaderManager::activeSceneType() == SceneType::Lobby;
    };
    constexpr double closingTime = 0.5; // seconds
    // Ends at a quiet moment or when the lobby is left. Popups are closed for another progress
    // only, one in half a second so that each has time to go; otherwise the player closes them
    // himself.
    for (double next = 0; isInLobby() && !QuietMoment::isNow();) {
        co_yield nullptr;
        auto popups = D::i<IPopupManager>();
        auto popup = popups ? popups->activePopup() : nullptr;
        if (!popup || Time::real() < next || !news_.isAnother) continue;
        popups->closePopup(popup);
        next = Time::real() + closingTime;
    }
    // Taken after the wait, with all that was gathered by then, and cleared so that the next news
    // starts from nothing.
    ProgressReceived news = std::exchange(news_, {});
    // Noted before the return below, so it isn't lost when the player has gone to another scene.
    isJoinedUnsaid |= news.isJoined;
    if (!isInLobby()) co_return;
    if (!news.isJoined)
        Toast::log(Localization::get(news.isOtherPlayer ? "island_of_account" : "progress_of_other_device"),
                   Toast::LogLevel::Debug, 5);
    // Maybe the sky isn't open to the new progress, nor the map of an event.
    auto island = ScenesContainer::instance()->getSceneDescription(SceneType::Lobby);
    // Another progress loads the lobby by its name; added progress, or a lobby without a
    // description, reloads the scene that is there.
    if (island && news.isAnother)
        scenes->loadScene(island->name());
    else
        scenes->reloadScene();
}

}
