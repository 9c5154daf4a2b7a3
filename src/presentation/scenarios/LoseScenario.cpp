/*
 * Leads the player from a lost or abandoned level to a new try or the lobby. onPreLose shows what
 * is missing and offers more; a refusal passes through giveUp, perhaps with a boost offer, to
 * finishGame. onGameLoss then decides between replay, lobby and the lose popup. The back button
 * takes another way, through displayPreExitPopup and breakInGame. Choices made in earlier popups
 * travel to onGameLoss in isReplaying_, isSure_, isLeaving_ and bought_, so these must be set
 * before finishGame is called.
 */
#include "presentation/scenarios/LoseScenario.h"

#include "core/i18n/Localization.h"
#include "core/ports/Toast.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scenes.h"
#include "level/session/ILevelTime.h"
#include "presentation/hud/PreWinCoinContainer.h"
#include "presentation/popups/LosePopup.h"
#include "presentation/popups/PreExitPopup.h"
#include "presentation/popups/PreLosePopup.h"
#include "presentation/scenarios/AmuletOffer.h"
#include "presentation/scenarios/NearLoss.h"
#include "presentation/scenarios/StartScenario.h"

namespace game {

DESCRIBE(LoseScenario) {
    d.base<LevelScenario>();
    d.field("showPreExitPopup", &LoseScenario::showPreExitPopup);
    d.field("isShowLosePopup", &LoseScenario::isShowLosePopup);
    d.field("PreLosePopupResource", &LoseScenario::preLosePopupResource).tag("names", "popups");
    d.field("LosePopupResource", &LoseScenario::losePopupResource).tag("names", "popups");
    d.field("PreExitPopupResource", &LoseScenario::preExitPopupResource).tag("names", "popups");
    d.call("displayPreExitPopup", &LoseScenario::displayPreExitPopup);
}

void LoseScenario::resumed() {
    // The receiver and the watch on the level's time are made on the first resume only; later ones
    // just register the receiver again.
    if (!backButton_) {
        backButton_ = node()->add<BackButtonReceiver>();
        backButton_->setup({this, [this] {
                                backButton_->registerReceiver(); // a press takes it off the list
                                displayPreExitPopup();
                            }});
        startSteplet(tellWhenOver());
    }
    backButton_->registerReceiver();
}

// Maybe before it has begun.
void LoseScenario::finished() {
    if (backButton_) backButton_->unregisterReceiver();
}

bool LoseScenario::isOver() const { return ILevelTime::isOver(*inGameCycleController->currentLvl()); }

// Looks once a second in real time. The toast comes only while the result is unknown or preWin; in
// the other cases the loss steps ask isOver themselves.
Steplet LoseScenario::tellWhenOver() {
    while (!isOver()) co_yield RealSeconds{1};
    auto result = inGameCycleController->currentGameResult();
    if (result == GameResult::unknown || result == GameResult::preWin)
        Toast::log(Localization::get("level_over"), Toast::LogLevel::Debug, 5);
}

void LoseScenario::sayOver() {
    open("MessagePopup/MessagePopup",
         [](const Ref<Popup>& popup) { popup->objectiveInit({std::string("level_over")}); },
         {this, [](const Ref<Popup>&) { goToLobby(); }});
}

void LoseScenario::onPreLose() { startSteplet(showWhatIsMissing()); }

Steplet LoseScenario::showWhatIsMissing() {
    co_yield NearLoss::show(inGameCycleController);
    // The result may have changed while the display ran, so it is checked again before anything is
    // offered.
    if (inGameCycleController->currentGameResult() == GameResult::preLoss) offerMore();
}

// Finds out step by step whether a purchase can still help. A trial or a level whose time is over
// ends at once, and what the player still has is used before anything is sold. Early main season
// levels, unconditional losses and cases without a fitting product go to giveUp.
void LoseScenario::offerMore() {
    if (isTrial() || isOver()) return inGameCycleController->finishGame();
    if (!inGameCycleController->isUnconditionalLose() &&
        PreLoseController::useWhatIsLeft(*inGameCycleController))
        return;
    bool isEarly = isMainSeason() && inGameCycleController->currentLvl()->calcLvlNumber() <= maxNoPreloseNum;
    if (isEarly || inGameCycleController->isUnconditionalLose() || !canGoOn()) return giveUp();
    // Raised only when an offer is really made. canGoOn has looked one ahead: at 0 it checks offer
    // 1, and the popup is then set up with 1.
    ++preloseCounter_;
    open(preLosePopupResource,
         {this,
          [this](const Ref<Popup>& popup) {
              popup.as<PreLosePopup>()->setup(*inGameCycleController, preloseCounter_);
          }},
         {this, &LoseScenario::onPreLosePopupClosed});
}

// Reads the offer from the popup's asset without opening it. Only the first resource that ran out
// is looked at, and a product without a price in game currency doesn't count.
bool LoseScenario::canGoOn() const {
    auto ended = inGameCycleController->currentEndedInGameResources();
    auto popup = Assets::load<SceneNode>("Popups/" + preLosePopupResource);
    if (ended.empty() || !popup) return false;
    auto offers = popup->inChildren<PreLoseController>(Inactive::Include);
    auto& offer = offers->offerFor(*ended[0], preloseCounter_ + 1);
    auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(offer);
    return product && !product->inGameCurrencyModifications.empty(); // who is short of gold can get some
}

void LoseScenario::onPreLosePopupClosed(const Ref<Popup>& popup) {
    auto prelose = popup.as<PreLosePopup>();
    // A purchase was made. If another resource is still used up, the offer comes again with the
    // counter one higher; otherwise the level isn't finished here.
    if (prelose && prelose->getPreLoseController()->isOverchargingInGameResource()) {
        if (!inGameCycleController->currentEndedInGameResources().empty()) offerMore(); // the other one
        return;
    }
    // A popup that never opened leaves both flags false and goes to giveUp. A replay skips giveUp,
    // and with it the boost offer and OfferDeclined.
    isReplaying_ = prelose && prelose->isReplayRequest();
    isSure_ = prelose && prelose->hasWarned();
    isReplaying_ ? inGameCycleController->finishGame() : giveUp();
}

void LoseScenario::giveUp() {
    auto& level = *inGameCycleController->currentLvl();
    // takePopupFor must come last, because asking it marks the offer as made.
    std::string offer =
        isSure_ || isOver() || LosePopup::canSkip(level) ? "" : AmuletOffer::takePopupFor(level);
    // Takes the offer by value, since the popup closes after giveUp has returned.
    Action<Ref<Popup>> finish{this, [this, offer] {
                                  if (!offer.empty()) bought_ = AmuletOffer::owned(); // there was none before
                                  // Two windows have heard no. Who has bought something wants to use it.
                                  if (!offer.empty() && bought_.empty()) isSure_ = true;
                                  notify(OfferDeclined{levelFacts()});
                                  inGameCycleController->finishGame();
                              }};
    // With no offer the same ending runs straight away, so finishGame is reached on both ways.
    offer.empty() ? finish(nullptr) : open(offer, {}, finish);
}

// The reasons are the types of the resources that ran out; the list is empty if the player leaves
// with none used up.
LevelLost LoseScenario::loss() const {
    LevelLost event{levelFacts(), inGameCycleController->progress()};
    for (auto& resource : inGameCycleController->currentEndedInGameResources())
        event.reasons.push_back(resource->inGameResourceModel->type);
    return event;
}

// The order of the checks matters. A trial reports nothing; otherwise LevelLost goes out before
// the player is led on. A replay asked for earlier goes ahead only while the level isn't over, and
// leaving comes before the message about that.
void LoseScenario::onGameLoss() {
    if (isTrial()) return goToLobby();
    notify(loss());
    if (isReplaying_ && !isOver()) return play(inGameCycleController->currentLvl());
    if (isLeaving_ || !isShowLosePopup) return goToLobby();
    if (isOver()) return sayOver();
    // Who has already refused enough isn't asked again: the empty popup counts as a closed one, so
    // LostLevelClosed is sent and the lobby follows.
    if (isSure_ && !LosePopup::canSkip(*inGameCycleController->currentLvl())) return onLosePopupClosed({});
    open(losePopupResource,
         {this,
          [this](const Ref<Popup>& popup) {
              popup.as<LosePopup>()->setup(*inGameCycleController);
              // Boosts bought in the offer are already chosen for the next try.
              for (auto& boost : bought_) popup.as<LosePopup>()->preingameBoosts->choose(boost);
          }},
         {this, &LoseScenario::onLosePopupClosed});
}

void LoseScenario::onLosePopupClosed(const Ref<Popup>& popup) {
    auto lose = popup.as<LosePopup>();
    // Skipping leaves for the lobby before the time check and sends neither of the two events
    // below.
    if (lose && lose->isSkipLvl()) return goToLobby();
    // The level's time may have run out while the popup was open.
    if (isOver()) return sayOver();
    bool isReplay = lose && lose->isReplayRequest();
    if (isReplay) {
        notify(LostLevelReplayed{levelFacts()});
        play(inGameCycleController->currentLvl());
    } else {
        notify(LostLevelClosed{levelFacts()});
        goToLobby();
    }
}

void LoseScenario::displayPreExitPopup() {
    auto show = Scenes::find<PreWinCoinContainer>(); // of a won level
    // During the coins of a won level the button skips the show instead of asking about leaving.
    if (show && show->isSkippable()) return show->skip();
    // The question comes only in a running level with no result yet.
    if (inGameCycleController->currentInGameState() != InGameState::resumed ||
        inGameCycleController->currentGameResult() != GameResult::unknown)
        return;
    if (!showPreExitPopup || isTrial()) return breakInGame();
    auto start = node()->get<StartScenario>();
    // Without a StartScenario on the node both answers are false. They are copied into the
    // callback, so the popup shows the state at the press.
    bool isBegun = start && start->playerActuallyStartPlaying();
    bool costsLife = start && start->playerLifesWereDecreased();
    open(preExitPopupResource,
         {this,
          [=, this](const Ref<Popup>& popup) {
              popup.as<PreExitPopup>()->setup(inGameCycleController->currentLvl(), isBegun, costsLife);
          }},
         {this, &LoseScenario::onPreExitPopupClosed});
}

void LoseScenario::onPreExitPopupClosed(const Ref<Popup>& popup) {
    auto question = popup.as<PreExitPopup>();
    // A popup that couldn't open counts as a wish to play on.
    if (!question || question->isContinueRequest()) return;
    // The goals are checked on closing, not at the press, as they may have been reached meanwhile.
    if (inGameCycleController->areGoalsReached())
        inGameCycleController->winToWin(); // unless it was won in the background
    else
        breakInGame();
}

void LoseScenario::breakInGame() {
    if (!isTrial()) notify(LevelLeft{loss()});
    // Set before finishGame, so that onGameLoss goes to the lobby without the lose popup.
    isLeaving_ = true;
    inGameCycleController->finishGame();
}

}
