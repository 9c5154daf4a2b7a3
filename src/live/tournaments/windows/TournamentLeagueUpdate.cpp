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
    int change = now && before ? *now - *before : 0;
    std::string way = change > 0 ? "up" : change < 0 ? "down" : "same";
    outcome->text = Localization::get("league_" + way);
    rule->text = Localization::get("league_rule_" + way);
    for (auto& view : upViews) view->setActive(change > 0);
    league->show(name);
    leaguePanel->updateLeaguePanelView(name, controller()->prevLeague());
    auto flag = league->node();
    Tween::scaleY(flag, 1, 0.5).from(0).ease(Ease::OutBack).realTime(); // it rolls down from its bar
    AudioManager::instance()->soundController().play("flag_rises");
}

void TournamentLeagueUpdate::onHide(PopupState previous, bool isSilent) {
    if (controller() && controller()->is(States::LeagueUpdate)) controller()->nextState();
    TournamentPopup::onHide(previous, isSilent);
}

}
