// The tournaments of this game, for all code: D::i finds it.
#pragma once

#include "core/game.h"
#include "engine/base/Ref.h"

namespace game {

class BaseTournamentController;

class ITournamentsManager {
public:
    virtual ~ITournamentsManager() = default;
    virtual bool isInited() const = 0;
    virtual const std::vector<Ref<BaseTournamentController>>& tournamentControllers() const = 0;
    virtual Ref<BaseTournamentController> getCurrentTournamentByEventID(const std::string& eventId) const = 0;
    virtual void tryUpdateState() = 0; // asks the server what runs
    // The window that tells in a level what a win would still bring, and whose it is; empty: none.
    virtual std::string getPreLoseInfoPopup(Ref<BaseTournamentController>& whose) const = 0;

    template<class T> Ref<T> getCurrentTournamentByType() const {
        for (auto& controller : tournamentControllers())
            if (auto found = controller.template as<T>()) return found;
        return {};
    }
};

}
