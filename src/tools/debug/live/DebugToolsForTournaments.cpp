/*
 * Fills three lists when the tool is enabled and turns the choices into "tournament" commands.
 * Such a command passes through act(), which puts the quoted tournament name before the words it
 * is given and reports whether there was a tournament to act on. A second, smaller tool sends a
 * "league" command that names no tournament.
 */
#include "tools/debug/live/DebugToolsForTournaments.h"

#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/live/TournamentWords.h"

namespace game {

DESCRIBE(DebugToolsForTournaments) {
    using T = DebugToolsForTournaments;
    d.base<BaseDebugTool>();
    d.field("tournamentsList", &T::tournamentsList);
    d.field("statesList", &T::statesList);
    d.field("leaguesList", &T::leaguesList);
    d.field("scoreInputField", &T::scoreInputField);
    d.call("OnSetStateButtonClick", &T::onSetStateButtonClick);
    d.call("ChangeMyScoreInTournament", &T::changeMyScoreInTournament);
    d.call("ChangeSubtargetsScore", &T::changeSubtargetsScore);
    d.call("SetLeague", &T::setLeague);
}
DESCRIBE(DebugTournamentSetLeague) {
    d.base<BaseDebugTool>();
    d.field("inputList", &DebugTournamentSetLeague::inputList);
    d.call("OnButtonClick", &DebugTournamentSetLeague::onButtonClick);
}

template<class Names> static void fill(const Ref<DropDown>& list, const Names& names) {
    list->options.assign(names.begin(), names.end());
    // A choice made earlier survives a refill; only a list with nothing chosen jumps to its first
    // entry.
    if (list->value() < 0 && !list->options.empty()) list->setValue(0);
}

void DebugToolsForTournaments::onEnable() {
    BaseDebugTool::onEnable();
    std::vector<std::string> names;
    // Without a manager the names stay empty, so the tournament list is emptied and act() has
    // nothing to send.
    if (auto manager = D::i<ITournamentsManager>())
        for (auto& one : manager->tournamentControllers()) names.push_back(one->nameOfTournament);
    if (tournamentsList) fill(tournamentsList, names);
    if (statesList) fill(statesList, tournamentStates);
    if (leaguesList) fill(leaguesList, TournamentLeaguesView::leagues);
}

bool DebugToolsForTournaments::act(const std::string& what) {
    std::string tournament = tournamentsList->chosen();
    // The name is quoted, which marks where it ends and the words in "what" begin.
    if (!tournament.empty()) ToolHand::doActs("tournament " + ToolHand::quoted(tournament) + " " + what);
    return !tournament.empty();
}

// Empty or unreadable text counts as 0, so the score and medal buttons then send 0.
int DebugToolsForTournaments::score() const { return Text::parse<int>(scoreInputField->text()).value_or(0); }

void DebugToolsForTournaments::toolAction() {
    // The tool is completed only if a command was sent; without a tournament it stays open for a
    // choice.
    if (act(statesList->chosen())) completeAction();
}
// Unlike the state and the league, a score does not complete the tool, so several can be sent in a
// row.
void DebugToolsForTournaments::changeMyScoreInTournament() { act("score " + std::to_string(score())); }
void DebugToolsForTournaments::changeSubtargetsScore() { act("medals " + std::to_string(score())); }
void DebugToolsForTournaments::setLeague() {
    if (act("league " + leaguesList->chosen())) completeAction();
}

void DebugTournamentSetLeague::toolAction() {
    // Nothing chosen means nothing sent, and the tool is not completed.
    if (inputList->chosen().empty()) return;
    ToolHand::doActs("league " + inputList->chosen());
    completeAction();
}

}
