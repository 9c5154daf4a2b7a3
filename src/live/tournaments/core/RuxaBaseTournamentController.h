// A tournament whose points come from levels.
#pragma once

#include "live/tournaments/core/BaseTournamentController.h"
#include "live/tournaments/core/TournamentInGameController.h"

namespace game {

class RuxaBaseTournamentController : public BaseTournamentController {
public:
    std::string preLoseInfoPopup; // says before a loss what a win would bring

    // Whether the player wants to read it.
    bool showPreLoseInfoPopup() const;
    void setShowPreLoseInfoPopup(bool isWanted);
    virtual std::string getPreLoseInfoPopup() const { return showPreLoseInfoPopup() ? preLoseInfoPopup : ""; }

    const std::shared_ptr<TournamentInGameController>& inGameController() const { return inGameController_; }

    void init() override;
    void onEnable() override;
    static void describe(Describe<RuxaBaseTournamentController>&);

protected:
    virtual std::shared_ptr<TournamentInGameController> newInGameController() = 0;
    virtual std::string showPreLosePref() const = 0; // on this device

private:
    std::shared_ptr<TournamentInGameController> inGameController_;
};

}
