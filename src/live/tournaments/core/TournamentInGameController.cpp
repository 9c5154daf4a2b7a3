#include "live/tournaments/core/TournamentInGameController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "goods/claims/PlayerWallet.h"
#include "live/tournaments/Events.h"
#include "live/tournaments/core/RuxaBaseTournamentController.h"
#include "models/catalogue/EpisodeModel.h"
#include "models/catalogue/SeasonModel.h"

namespace game {

void TournamentInGameController::listen() {
    subscribe<SessionResumed>({this, &TournamentInGameController::onResumed});
    subscribe<LevelStarted>({this, &TournamentInGameController::onStarted});
    subscribe<LevelWon>({this, &TournamentInGameController::onWon});
    subscribe<LevelLost>({this, &TournamentInGameController::onLost});
    subscribe<WonLevelClosed>({this, [this](const WonLevelClosed&) { controller_->sendScoresOnServer(); }});
    subscribe<InGameResourceRestored>({this, [this](const InGameResourceRestored&) { ++preLosePurchases_; }});
    subscribe<BoostUsed>(
        {this, [this](const BoostUsed& event) { boostsSpent_ += !event.isAutoActivatedBoost; }});
}

Ref<BaseInGameCycleController> TournamentInGameController::session() {
    return S::di<AbstractInGameCycleController>().as<BaseInGameCycleController>();
}

bool TournamentInGameController::isTargetLevel() const {
    auto level = session() ? session()->currentLvl() : nullptr;
    auto episode = level ? level->episode() : nullptr;
    return episode && episode->season() && episode->season()->isMain();
}

// What was begun in time also counts while the results are counted.
bool TournamentInGameController::countsNow() const {
    using States = BaseTournamentController::States;
    States state = controller_->storedState();
    return state == States::Qualifying || state == States::Main ||
           (state == States::Counting && told_ != Moment::Before);
}

void TournamentInGameController::join() {
    if (level_ == Moment::Before || !isTargetLevel() || !countsNow()) return;
    if (told_ == Moment::Before) {
        told_ = Moment::Begun;
        onLevelBegins();
    }
    if (level_ == Moment::Moved && std::exchange(told_, level_) != level_) onFirstMove();
}

void TournamentInGameController::onResumed(const SessionResumed&) {
    boostsSpent_ = preLosePurchases_ = scores = 0;
    told_ = Moment::Before;
    level_ = Moment::Begun;
    join();
}

void TournamentInGameController::onStarted(const LevelStarted&) {
    level_ = Moment::Moved;
    join();
}

void TournamentInGameController::onWon(const LevelWon&) {
    join();
    level_ = Moment::Before;
    if (told_ == Moment::Before || !countsNow()) return;
    tellLevelCompleted(scores);
    onLevelWon();
    // The win is applied as soon as all have heard of it. The level may be closed before it is saved.
    auto send = [tournament = controller_] {
        if (tournament) tournament->sendScoresOnServer();
    };
    StepletRunner::immortalInstance()->delayedCall([send] { PlayerWallet::whenSaved(send); }, 1);
}

void TournamentInGameController::onLost(const LevelLost&) {
    join();
    level_ = Moment::Before;
    if (told_ != Moment::Before && countsNow()) tellLevelCompleted(0);
}

void TournamentInGameController::saveScores() {
    controller_->addPlayersScores(scores);
    controller_->scoresToShowInLobbyIconAnim += scores;
    scores = 0;
}

void TournamentInGameController::tellLevelCompleted(int score) {
    TournamentLevelCompleted event;
    event.score = score;
    event.levelId = session() ? session()->currentLvl()->id : 0;
    event.boostsSpent = boostsSpent_;
    event.preLosePurchases = preLosePurchases_;
    event.id = controller_->id();
    event.name = controller_->node()->name;
    event.league = controller_->myLeague();
    notify(event);
}

}
