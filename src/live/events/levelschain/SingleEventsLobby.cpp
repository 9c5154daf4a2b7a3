/*
 * Runs the map's scene from its opening until the player leaves. open() loads the event and its
 * view behind the loading screen, then plays what is new and at last sets up the buttons; these
 * steps rely on event_ and view_, so none of them starts without a view. waitForEnd() runs beside
 * them and leaves when the event's time is over. Holds on the server sync and on the pace of time
 * are given back at the latest when the scene is disabled.
 */
#include "live/events/levelschain/SingleEventsLobby.h"

#include "app/login/OperationAllowanceContainer.h"
#include "app/scenes/LoadingScreen.h"
#include "core/i18n/Localization.h"
#include "core/ports/ILobbyCycleController.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Awaited.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/HardLvlController.h"
#include "ui/bundles/AssetReference.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(SingleEventsLobby) {
    d.base<Scriptlet>();
    d.field("place", &SingleEventsLobby::place);
    d.field("playIcon", &SingleEventsLobby::playIcon);
    d.field("playLabel", &SingleEventsLobby::playLabel);
    d.field("hardLevel", &SingleEventsLobby::hardLevel);
    d.field("longestWait", &SingleEventsLobby::longestWait);
    d.call("LeaveScene", &SingleEventsLobby::leaveScene);
    d.call("Hurry", &SingleEventsLobby::hurry);
    d.call("OpenInfo", &SingleEventsLobby::openInfo);
}

void SingleEventsLobby::onEnable() {
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->registerReceiver(this);
    if (auto allowance = D::i<OperationAllowanceContainer>()) sync_ = allowance->holdServerSync();
    startSteplet(open());
}

void SingleEventsLobby::onDisable() {
    if (auto backButton = D::i<IBackButtonReceiversRegistrator>()) backButton->unregisterReceiver(this);
    // Needed for a player who leaves in the middle of showProgress(), which else gives the pace
    // back itself.
    haste_.release();
    sync_.release();
}

void SingleEventsLobby::openInfo() {
    // Until loadMap() has found the event there is nothing to tell.
    if (event_) event_->openEventPopup(event_->startEventPopupName);
}

void SingleEventsLobby::hurry() { haste_ = Time::hold(hurriedPace); }

bool SingleEventsLobby::backButtonReceive() {
    D::i<IBackButtonReceiversRegistrator>()->registerReceiver(this); // for the next press
    // During a talk the press is used up without leaving.
    if (!DialogueManager::isConversationActive()) leaveScene();
    return true;
}

void SingleEventsLobby::leaveScene() {
    auto scenes = SceneLoaderManager::instance();
    // While a scene is loading, another wish to leave is ignored, so a tap and waitForEnd() don't
    // both start a load.
    if (!scenes || !scenes->isLoading()) LevelsChainSingleEvent::leaveSingleEventsScene();
}

Steplet SingleEventsLobby::open() {
    auto scenes = SceneLoaderManager::instance();
    {
        // Taps are locked out just for this block, until the map is there or given up.
        Lock fingers = D::i<IUILocker>()->lockGui();
        co_yield LoadingScreen::holdDuring(loadMap());
    }
    while (scenes && scenes->isLoading()) co_yield nullptr;
    // loadMap() reports failure only by leaving view_ empty. The event is then ended if it still
    // runs, and the player goes back.
    if (!view_) {
        if (event_) event_->interruptActivation();
        co_return leaveScene();
    }
    // Started on its own and not waited for, since the time may run out during any of the steps
    // below.
    startSteplet(waitForEnd());
    co_yield showProgress();
    co_yield setUpButtons();
}

// The event may still be fetching its levels.
Steplet SingleEventsLobby::loadMap() {
    // One limit for both waits: with 10 seconds, an event that needs 7 leaves 3 for the map.
    // Unscaled time keeps a changed pace from shifting it.
    double until = Time::unscaled() + longestWait;
    while (Time::unscaled() < until) {
        auto manager = D::i<SinglePlayerEventManager>();
        if (manager)
            event_ = manager->getEventByName(LobbyToLobbyPasser::activeSingleEventName())
                         .as<LevelsChainSingleEvent>();
        if (event_ && event_->isReallyActivated()) break;
        // An event that is unknown or no longer active won't become ready, so there is no use in
        // waiting out the time.
        if (manager && (!event_ || !event_->isActive())) co_return; // it is over
        co_yield nullptr;
    }
    if (!event_) co_return;
    AssetReference map(event_->view());
    map.loadAssetAsync();
    while (map.isAsyncLoadingInProgress() && Time::unscaled() < until) co_yield nullptr;
    // A map still loading at the limit counts as none.
    auto blueprint = map.isAsyncLoadingInProgress() ? Ref<SceneNode>() : map.asset<SceneNode>();
    // The event is asked once more, as it may have ended while the map was loading.
    if (!blueprint || !blueprint->get<LevelsChainSingleEventView>() || !event_->isReallyActivated())
        co_return;
    view_ = instantiate(blueprint, place)->get<LevelsChainSingleEventView>();
    view_->init(event_);
}

// Who leaves in the middle sees the rest when he comes back, and nothing twice.
Steplet SingleEventsLobby::showProgress() {
    Lock busy = S::di<ILobbyCycleController>()->hold();
    co_yield Seconds{0.3};
    co_yield view_->showWinAnimation();
    while (SceneLoaderManager::instance()->isLoading())
        co_yield nullptr; // he is leaving: nobody begins to talk
    // Fetched before markShown(), which moves the told mark and would leave nothing to find.
    // Whoever leaves during the win animation has nothing marked yet, and sees it again.
    auto title = event_->conversation();
    event_->markShown(); // a talk that is broken off comes again on the island
    if (DialogueManager::conversationHasValidEntry(title)) {
        // The talk itself runs at the usual pace.
        haste_.release();
        Awaited<> endOfTalk;
        DialogueManager::startConversation(title, endOfTalk);
        co_yield endOfTalk;
    }
    Awaited<> end;
    // Gifts come after the talk and before the figure moves on; the steplet waits until the event
    // calls end.
    event_->showProgress(end);
    co_yield end;
    co_yield view_->showMoveAnimation();
    haste_.release();
}

Steplet SingleEventsLobby::setUpButtons() {
    auto level = event_->currentLevel();
    if (level) {
        Awaited<> loading;
        // The level's content has to be there before its difficulty can be asked for below.
        RuxaLevelManager::instance()->loadInGame(level, loading);
        co_yield loading;
        playLabel->text = Localization::get(view_->playKey);
        hardLevel->setActive(level->inGame() && HardLvlController::isHardOrSuperHardLevel(*level));
        // The button and the point on the map start the same level.
        playIcon->init({event_.get(), &SinglePlayerEventWithLevelsPack::runNextLevel});
        view_->setActiveLevel({event_.get(), &SinglePlayerEventWithLevelsPack::runNextLevel});
    } else { // all is won
        playLabel->text = Localization::get("good");
        // With nothing left to play the button leads back.
        playIcon->init({this, &SingleEventsLobby::leaveScene});
    }
    playIcon->show();
    Tween::scale(playIcon->node(), 1, 0.3).from(0.6f).ease(Ease::OutBack);
}

// Who has won all looks at it as long as he likes.
Steplet SingleEventsLobby::waitForEnd() {
    // Asked anew each frame, so the scene isn't left under an open popup, during a load or while
    // the lobby is at something.
    auto isBusy = [] {
        auto popups = D::i<IPopupManager>();
        auto lobby = S::di<ILobbyCycleController>();
        return SceneLoaderManager::instance()->isLoading() || (popups && popups->isPopupOpenedOrOpening()) ||
               (lobby && lobby->isSomethingHappening());
    };
    while (isBusy() || !event_->isFinished() || !event_->currentLevel()) co_yield nullptr;
    // Reached only when the event is finished with a level still to be won.
    leaveScene();
}

}
