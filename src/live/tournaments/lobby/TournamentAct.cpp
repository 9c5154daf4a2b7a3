/*
 * Adds points to a tournament by a command, without a level being played. The tournament is looked
 * up by name at each call of controller(), and obstacle() refuses while it isn't found or isn't in
 * progress. begin() relies on that and doesn't ask again.
 */
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "live/tournaments/core/ITournamentsManager.h"

namespace game {

// "tournament scoop_cup 3": so many points, as if a level had just brought them.
class TournamentAct : public Act {
public:
    TournamentAct() : Act("tournament", "so many points for a tournament that runs, as from a won level") {
        takes("name", name_, [] {
            std::vector<std::string> names;
            // Without a manager the list of names is just empty.
            if (auto manager = D::i<ITournamentsManager>())
                for (auto& one : manager->tournamentControllers()) names.push_back(one->nameOfTournament);
            return names;
        });
        takes("points", points_);
    }

    std::string obstacle() const override {
        return controller() && controller()->isTournamentInProgress() ? "" : name_ + " doesn't run yet";
    }
    void begin() override {
        auto tournament = controller();
        // The place is kept before the points are added, so that it is still the one from before
        // them.
        tournament->myPrevPlace = tournament->myPlace();
        tournament->scoresToShowInLobbyIconAnim += points_;
        tournament->addPlayersScores(points_);
        // Asked for last, when the points have already been handed over.
        tournament->getTournamentInfo();
    }
    static void describe(Describe<TournamentAct>&);

private:
    // Gives an empty Ref if no tournament has this name.
    Ref<BaseTournamentController> controller() const {
        auto manager = D::i<ITournamentsManager>();
        if (manager)
            for (auto& one : manager->tournamentControllers())
                if (one->nameOfTournament == name_) return one;
        return {};
    }

    std::string name_;
    int points_ = 0;
};

DESCRIBE(TournamentAct) { d.base<Act>().creates<Act>(); }

}
