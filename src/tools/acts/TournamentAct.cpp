/*
 * Gives points to a tournament or sets the player's state, score, medals or league in it. The
 * words after the name decide: begin() tries them as points first, then as a league, a score or
 * medals, and last as a state. The tournament is looked up anew by each method that needs it, so
 * no reference is kept between obstacle() and begin(). Without a game server obstacle() lets the
 * act through, so that begin() can refuse it with an error instead of a wait without end.
 */
#include "core/acts/Act.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/kinds/AttemptTournamentController.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"
#include "tools/debug/live/TournamentWords.h"

namespace game {

namespace {

// "tournament scoop_cup 3": so many points, as if a level had just brought them. "tournament 3 MAIN", "tournament 3 score 500",
// "tournament 3 medals 2" and "tournament 3 league Silver" set what the player has there; some of it is up to the server.
class TournamentAct : public Act {
public:
    TournamentAct()
        : Act("tournament",
              "so many points for one that runs, as from a won level; or its state, such as MAIN, "
              "\"score 500\", \"medals 2\", \"league Silver\"") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            // Each tournament is offered under two names, its own and its event's; controller()
            // accepts either.
            if (auto manager = D::i<ITournamentsManager>())
                for (auto& one : manager->tournamentControllers())
                    names.insert(names.end(), {one->nameOfTournament, one->eventId});
            return names;
        });
        takes("points", words_);
    }

    std::string obstacle() const override {
        if (!areThere())
            return hasServer() ? "there are no tournaments yet" : ""; // without one they never come
        // Only points need a running tournament. A state, a score, medals or a league can be set
        // before it runs.
        return points() && !controller()->isTournamentInProgress() ? name_ + " doesn't run yet" : "";
    }
    void begin() override {
        if (!areThere()) throw Error("tournaments need a game server");
        auto tournament = controller();
        if (auto won = points()) return addPoints(*tournament, *won);
        if (words_.size() == 2 && words_[0] == "league") return setLeague(*tournament);
        // Stays empty unless the second of two words is a number. "medals many" thus passes both
        // lines below, is no known state either, and ends in the error.
        auto amount = words_.size() == 2 ? Text::parse<int>(words_[1]) : std::nullopt;
        if (amount && words_[0] == "score") return tournament->debugChangeScore(*amount);
        if (amount && words_[0] == "medals") return setMedals(tournament, *amount);
        // Put in capitals first, so "main" finds MAIN.
        auto state = std::ranges::find(tournamentStates, words_.empty() ? "" : Text::upper(words_[0]));
        if (words_.size() != 1 || state == tournamentStates.end())
            throw Error(text() + ": it takes points, \"score 500\", \"medals 2\", \"league Silver\", or " +
                        Text::join({tournamentStates.begin(), tournamentStates.end()}, ", "));
        // The position in tournamentStates becomes the enum value, so that list must keep the
        // order of States: the third name gives 2.
        tournament->debugChangeState(BaseTournamentController::States(state - tournamentStates.begin()));
        // Read back, since the state may not be the one asked for. A value beyond the list is
        // shown as STANDBY.
        auto now = size_t(tournament->currentState());
        Toast::logWithConsole(Text::format("Турнир: {0}, состояние:{1}: ", tournament->nameOfTournament,
                                           now < tournamentStates.size() ? tournamentStates[now] : "STANDBY"),
                              Toast::LogLevel::Debug, 4);
    }
    static void describe(Describe<TournamentAct>&);

private:
    // controller() is null without a manager, so the manager is used only after that test.
    bool areThere() const { return controller() && D::i<ITournamentsManager>()->isInited(); }
    static bool hasServer() { return serverApi<IAuthorizationServerApi>() != nullptr; }
    Ref<BaseTournamentController> controller() const {
        auto manager = D::i<ITournamentsManager>();
        if (manager)
            for (auto& one : manager->tournamentControllers())
                if (one->nameOfTournament == name_ || one->eventId == name_) return one;
        return {};
    }
    // One word that is a number. It is an optional, so 0 still counts as points and isn't taken
    // for a state.
    std::optional<int> points() const {
        return words_.size() == 1 ? Text::parse<int>(words_[0]) : std::nullopt;
    }
    static void addPoints(BaseTournamentController& tournament, int points) {
        // Has to be noted before the points are added, or the old place would be lost.
        tournament.myPrevPlace = tournament.myPlace();
        // Added up, not set, so points that still wait to be shown aren't dropped.
        tournament.scoresToShowInLobbyIconAnim += points;
        tournament.addPlayersScores(points);
        tournament.getTournamentInfo();
    }
    void setLeague(BaseTournamentController& tournament) const {
        auto& leagues = TournamentLeaguesView::leagues;
        // words_[1] is there because begin() comes here only with two words.
        if (!TournamentLeaguesView::rankOf(words_[1]))
            throw Error("there is no league " + words_[1] +
                        StringTools::didYouMean(words_[1], {leagues.begin(), leagues.end()}));
        tournament.debugSetLeague(words_[1]);
    }
    void setMedals(const Ref<BaseTournamentController>& tournament, int medals) const {
        // Gold medals are set on this kind alone; for another the cast gives null and the act is
        // refused.
        auto cup = tournament.as<AttemptTournamentController>();
        if (!cup) throw Error(name_ + " gives no medals");
        cup->setGoldMedals(medals);
    }

    std::string name_;
    std::vector<std::string> words_;
};

DESCRIBE(TournamentAct) { d.base<Act>().creates<Act>(); }

}

}
