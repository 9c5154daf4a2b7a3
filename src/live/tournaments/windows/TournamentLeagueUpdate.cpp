/*
 * Tells whether the player has risen, fallen or stayed, and lets the flag of the league unroll.
 * show() compares the ranks of the former and the new league and starts unrollFlag(). Closing the
 * window moves the tournament on to its next state.
 */
#include "live/tournaments/windows/TournamentLeagueUpdate.h"

#include "core/i18n/Localization.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(TournamentLeagueUpdate) {
    d.base<TournamentPopup>();
    d.field("leaguePanel", &TournamentLeagueUpdate::leaguePanel);
    d.field("outcome", &TournamentLeagueUpdate::outcome);
    d.field("rule", &TournamentLeagueUpdate::rule);
    d.field("upViews", &TournamentLeagueUpdate::upViews);
}

// With an unknown league it stays the same.
void TournamentLeagueUpdate::show() {
    auto& name = controller()->newLeague().empty() ? controller()->myLeague() : controller()->newLeague();
    auto now = TournamentLeaguesView::rankOf(name),
         before = TournamentLeaguesView::rankOf(controller()->prevLeague());
    // From rank 1 to rank 2 the change is 1, which picks the texts league_up and league_rule_up.
    // If either rank is unknown, it counts as no change.
    int change = now && before ? *now - *before : 0;
    std::string way = change > 0 ? "up" : change < 0 ? "down" : "same";
    outcome->text = Localization::get("league_" + way);
    rule->text = Localization::get("league_rule_" + way);
    for (auto& view : upViews) view->setActive(change > 0);
    league->show(name);
    leaguePanel->updateLeaguePanelView(name, controller()->prevLeague());
    AudioManager::instance()->soundController().play("flag_rises");
    startSteplet(unrollFlag());
}

// It rolls down from its bar, swings and comes to rest.
Steplet TournamentLeagueUpdate::unrollFlag() {
    constexpr double windowOpens = 0.3;
    auto flag = league->node();
    flag->setLocalScale({1, 0, 1});
    co_yield RealSeconds{windowOpens};
    Tween::scaleY(flag, 1, 0.5).ease(Ease::OutBack).realTime();
    // Shorter than the 0.5 seconds of unrolling, so the first swing begins before the flag is all
    // the way down.
    co_yield RealSeconds{0.4};
    for (float degrees : {4.f, -3.f, 1.5f, 0.f}) {
        Tween::rotateLocal(flag, {0, 0, degrees}, 0.2).ease(Ease::InOutQuad).realTime();
        co_yield RealSeconds{0.2};
    }
}

void TournamentLeagueUpdate::onHide(PopupState previous, bool isSilent) {
    // The check keeps a close in another state from skipping that state.
    if (controller() && controller()->is(States::LeagueUpdate)) controller()->nextState();
    TournamentPopup::onHide(previous, isSilent);
}

}
