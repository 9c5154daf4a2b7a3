/*
 * Tells the player in the lobby what is new in one tournament, a piece at a time. due() works out
 * the next piece from the tournament's state and flags, and checkCondition(), turn() and execute()
 * all go by it. execute() opens a window or a conversation and hands over finish(), directly or
 * through talk(), as what follows. Until then isOpenPopupExecuted_ keeps due() at Nothing.
 */
#include "live/tournaments/lobby/TournamentIdleScenarioItem.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "lobby/scenarios/LobbyIdleScenario.h"

namespace game {

DESCRIBE(TournamentIdleScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("eventId", &TournamentIdleScenarioItem::eventId);
}

// Empty until the manager is inited, and then nothing is due.
Ref<BaseTournamentController> TournamentIdleScenarioItem::controller() const {
    auto manager = D::i<ITournamentsManager>();
    return manager && manager->isInited() ? manager->getCurrentTournamentByEventID(eventId) : nullptr;
}

// The end of one tournament comes before the beginning of the next.
static bool isOneEnding() {
    // Looks at all tournaments, not only at this item's. due() calls it only after controller()
    // has found one, so there is a manager.
    return std::ranges::any_of(D::i<ITournamentsManager>()->tournamentControllers(), [](auto& one) {
        return one->isTournamentActive() && (one->is(BaseTournamentController::States::Rewarding) ||
                                             one->is(BaseTournamentController::States::LeagueUpdate));
    });
}

static bool mayWindowsCome() {
    auto queue = S::di<LobbyIdleScenario>();
    // Where there is no LobbyIdleScenario, windows may come.
    return !queue || queue->opensUnasked();
}

// The last word of a tournament comes when it runs no more.
auto TournamentIdleScenarioItem::due() const -> Due {
    auto tournament = controller();
    if (!tournament || isOpenPopupExecuted_) return Due::Nothing;
    if (tournament->isTournamentActive()) {
        // The order of these checks decides what is told first: the board goes before the league.
        if (tournament->is(States::Rewarding) || tournament->showLeaderboard) return Due::Board;
        if (tournament->is(States::LeagueUpdate))
            return tournament->newLeague().empty() ? Due::OldLeague : Due::League;
        if (tournament->is(States::Qualifying) && tournament->checkReward()) return Due::Qualified;
    }
    if (tournament->windows()->needToShowFinishConversation()) return Due::FinishTalk;
    // Only beginnings are left from here on, and they wait while any active tournament is still
    // ending.
    if (!tournament->isTournamentActive() || isOneEnding()) return Due::Nothing;
    if (tournament->windows()->needToShowStartConversation()) return Due::StartTalk;
    return tournament->is(States::Introduction) ? Due::Introduction : Due::Nothing;
}

bool TournamentIdleScenarioItem::isPopupScenario() const {
    Due now = due();
    bool isBeginning = now == Due::StartTalk || now == Due::Introduction;
    // A board that has a reward isn't news, nor are League and Qualified; turn() gives these the
    // Earned turn.
    bool isNews = now == Due::FinishTalk || (isBeginning && controller()->windows()->tellsOfStart()) ||
                  (now == Due::Board && !controller()->hasBoardReward());
    return isNews && mayWindowsCome();
}

LobbyTurn TournamentIdleScenarioItem::turn() const {
    return isPopupScenario() ? LobbyTurn::Tournament : LobbyTurn::Earned;
}

bool TournamentIdleScenarioItem::checkCondition() { return due() != Due::Nothing; }

void TournamentIdleScenarioItem::execute() {
    auto tournament = controller();
    // Has to be read before the flag is set in the next line, since due() gives Nothing from then
    // on.
    Due now = due();
    isOpenPopupExecuted_ = true;
    Action<> done{this, &TournamentIdleScenarioItem::finish};
    bool isWindow =
        now == Due::League || (now == Due::Introduction && !tournament->windows()->introductionPopup.empty());
    // A later tournament tells the league that counts; and where no window may come it goes on without.
    if (now == Due::OldLeague || (isWindow && !mayWindowsCome())) {
        tournament->nextState();
        return finish();
    }
    switch (now) {
    case Due::Board:
        return tournament->openLeaderboardPopup({}, done);
    case Due::Qualified:
        return tournament->openRewardPopup({}, done);
    case Due::League:
        return tournament->windows()->openTournamentPopup(tournament->windows()->leagueUpdatePopup, {}, done);
    case Due::FinishTalk:
        return tournament->windows()->showFinishConv(done);
    case Due::StartTalk:
        return tournament->windows()->showStartConv(done);
    case Due::Introduction:
        // Goes on to talk() instead of finish(), so the start conversation follows the
        // introduction.
        return tournament->openIntroduction({this, &TournamentIdleScenarioItem::talk});
    // The tournament may have changed since checkCondition(). The scenario must be finished even
    // if nothing is due any more.
    default:
        finish();
    }
}

// An introduction without a window is what people say.
void TournamentIdleScenarioItem::talk() {
    // Looked up again, as the tournament may be gone by the time the introduction is done.
    if (auto tournament = controller())
        tournament->windows()->showStartConv({this, &TournamentIdleScenarioItem::finish});
    else
        finish();
}

void TournamentIdleScenarioItem::finish() {
    // Cleared first, so that a listener to somethingChanged that asks for what is due gets the
    // next piece and not Nothing.
    isOpenPopupExecuted_ = false;
    if (auto tournament = controller())
        tournament->somethingChanged.raise(); // the icon comes with the introduction
    finishExecute();
}

}
