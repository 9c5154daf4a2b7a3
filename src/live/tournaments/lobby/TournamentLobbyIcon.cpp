/*
 * Keeps the lobby icon in step with its tournament's controller and plays the points that were won
 * last. After inject(), the controller's signals and the timer lead to updateIconView(), which
 * shows or hides the icon, picks bar, clock or results, and calls offerScores(). That queues a
 * step for the idle lobby; when its turn comes, showScores() flies the counter into the icon and
 * lets the bar catch up. The queue gets its callback back through finishScenario(), whether the
 * animation ends or the icon is disabled or destroyed first.
 */
#include "live/tournaments/lobby/TournamentLobbyIcon.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/TournamentControllerWithSubTargets.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

DESCRIBE(TournamentLobbyIcon) {
    using T = TournamentLobbyIcon;
    d.base<BaseLobbyIcon>();
    d.field("animObject", &T::animObject);
    d.field("animCounter", &T::animCounter);
    d.field("present", &T::present);
    d.field("progressBar", &T::progressBar);
    d.field("results", &T::results);
}

void TournamentLobbyIcon::inject(Ref<BaseTournamentController> controller) {
    controller_ = controller;
    init({}, controller->timer(), true);
    listen(controller->somethingChanged, {this, &TournamentLobbyIcon::updateIconView});
    listen(controller->tournamentInited, {this, &TournamentLobbyIcon::updateIconView});
    listen(controller->reLogin, {this, &TournamentLobbyIcon::updateIconView});
    listen(controller->currentStateChanged, {this, &TournamentLobbyIcon::onTournamentStateChange});
    listen(controller->playersScoresChanged, {this, &TournamentLobbyIcon::onPlayersScoresChange});
    auto icons = S::di<LobbyIconContainerManager>();
    if (!icons || !icons->addIconInstance("tournament" + controller->eventId, this))
        DebugConsole::log(controller->nameOfTournament, "There is no place for the icon.", LogType::Error);
    // Set to the opposite of what is true, so that the first updateIconView() finds a difference
    // and calls show() or hide().
    isShown_ = !isSeen(); // the panel is told in any case
    updateIconView();
}

// It comes with its introduction, and goes when the league is told.
bool TournamentLobbyIcon::isSeen() const {
    return controller_ && controller_->windows() && controller_->isTournamentActive() &&
           !controller_->windows()->needToShowStartConversation() &&
           (controller_->isTournamentInProgress() || controller_->is(States::Counting) ||
            controller_->is(States::Rewarding));
}

void TournamentLobbyIcon::updateIconView() {
    if (isSeen() != isShown_) isSeen() ? show() : hide();
    isShown_ = isSeen();
    if (!isShown_) return;
    offerScores();
    auto tournament = controller_.as<TournamentControllerWithSubTargets>();
    bool isQualifying = controller_->is(States::Qualifying) && controller_->stage() != 1,
         isOver = controller_->is(States::Counting) || controller_->is(States::Rewarding);
    present->setActive(tournament && tournament->rewardIsWaiting());
    progressBar->node()->setActive(isQualifying);
    results->setActive(isOver);
    timerView->node()->setActive(!isQualifying && !isOver);
    if (!isQualifying) return;
    int target = controller_->settings().getTargetScores(Tournament::firstStep);
    progressBar->setMaxValue(target);
    // Points that still wait for their animation are left out: with 30 scored, 10 of them waiting
    // and a target of 50, the bar stands at 20 until showScores() has run.
    progressBar->setCurrentAbsoluteValue(
        std::clamp(controller_->playersScores() - controller_->scoresToShowInLobbyIconAnim, 0, target));
}

void TournamentLobbyIcon::onButtonClick() {
    BaseLobbyIcon::onButtonClick();
    if (!controller_) return;
    controller_->getTournamentInfo();
    if (controller_->is(States::Qualifying))
        controller_->checkReward() ? controller_->openRewardPopup({}, {})
                                   : controller_->windows()->openQualifyPopup();
    else if (controller_->is(States::Counting))
        controller_->windows()->openCountingResultsPopup();
    else
        controller_->openLeaderboardPopup();
}

// Both updateIconView() and onEnable() come here; while isOffered_ is set, they add no second
// step.
void TournamentLobbyIcon::offerScores() {
    auto queue = S::di<LobbyIdleScenario>();
    if (!controller_ || controller_->scoresToShowInLobbyIconAnim <= 0 || !queue || isOffered_) return;
    isOffered_ = true;
    auto run = [self = Ref(this)](Action<> done) {
        if (!self) return done();
        // An icon out of sight gives up its turn but keeps its points. With isOffered_ cleared,
        // onEnable() can queue them again.
        if (!self->node()->isActiveInTree()) {
            self->isOffered_ = false;
            return done();
        }
        self->finishScenario_ = std::move(done);
        self->startSteplet(self->showScores());
    };
    // The board, which may open then, comes later.
    queue->addHighPriorityScenario(std::make_shared<AsyncScenarioItem>(Action<Action<>>(run)));
}

// Who leaves meanwhile sees it the next time.
Steplet TournamentLobbyIcon::showScores() {
    constexpr double rising = 0.9;
    animCounter->text = Text::format("+{0}", controller_->scoresToShowInLobbyIconAnim);
    animObject->setActive(true);
    auto besideIcon = animObject->localPosition();
    animObject->setParent(S::di<LobbyIconContainerManager>()->node()); // the icons' panel would cut it
    auto place = animObject->localPosition();
    Tween::moveLocalY(animObject, place.y + 40, rising * 0.6).ease(Ease::OutQuad).realTime();
    co_yield RealSeconds{rising};
    // The target is the icon's own origin, seen from the new parent: with place at (200, 350) and
    // besideIcon (0, 50), the counter flies to (200, 300).
    Tween::moveLocal(animObject, place - besideIcon, 0.25).ease(Ease::InQuad).realTime();
    Tween::scale(animObject, 0.3f, 0.25).realTime();
    co_yield RealSeconds{0.25};
    animObject->setActive(false);
    animObject->setParent(node());
    animObject->setLocalPosition(besideIcon);
    animObject->setLocalScale({1, 1, 1});
    // The old value is read first, because updateIconView() puts the bar at the full score as soon
    // as no points are held back. The animation then runs from the old value to the new one.
    int before = progressBar->currentAbsoluteValue();
    controller_->scoresToShowInLobbyIconAnim = 0;
    updateIconView();
    if (progressBar->node()->isActive()) {
        progressBar->animateInAbsoluteValues(before, progressBar->currentAbsoluteValue());
        co_yield RealSeconds{double(progressBar->animationTime)};
    }
    finishScenario();
}

void TournamentLobbyIcon::finishScenario() {
    isOffered_ = false;
    // The callback is taken out before it is called, so it can't run twice, even if it leads back
    // here.
    if (finishScenario_) std::exchange(finishScenario_, {})();
}

void TournamentLobbyIcon::onDestroy() {
    finishScenario();
    BaseLobbyIcon::onDestroy();
}

}
