/*
 * Sets the player's league by a command, through the first tournament controller. obstacle() has
 * to be empty before begin() is called, since begin() takes the manager and that controller for
 * granted.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/windows/TournamentLeaguesView.h"

namespace game {

// "league Silver": the player plays in it from the next tournament on. A server for players refuses.
class LeagueAct : public Act {
public:
    LeagueAct() : Act("league", "in which the player's next tournament is, such as Silver") {
        auto& all = TournamentLeaguesView::leagues;
        // The names that may be given are those of TournamentLeaguesView::leagues, so a league
        // added there can be chosen here, too.
        takes("league", league_, [&] { return std::vector<std::string>(all.begin(), all.end()); });
    }
    std::string obstacle() const override {
        auto manager = D::i<ITournamentsManager>();
        // The order matters: the list is read only once there is a manager.
        bool isThere = manager && manager->isInited() && !manager->tournamentControllers().empty();
        return isThere ? "" : "there are no tournaments yet";
    }
    void begin() override {
        D::i<ITournamentsManager>()->tournamentControllers().front()->debugSetLeague(league_);
    }
    static void describe(Describe<LeagueAct>&);

private:
    std::string league_;
};

DESCRIBE(LeagueAct) { d.base<Act>().creates<Act>(); }

}
