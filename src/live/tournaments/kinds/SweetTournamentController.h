// The Scoop Cup: a point for each won level, from the first moment on. The best three are rewarded.
#pragma once

#include "live/tournaments/core/RuxaBaseTournamentController.h"

namespace game {

class SweetTournamentController : public RuxaBaseTournamentController {
public:
    static constexpr int lastRewardedPlace = 3;

    void nextState() override;
    void openRewardPopup(Action<> opened, Action<> closed) override;
    void openIntroduction(Action<> done) override;
    static void describe(Describe<SweetTournamentController>&);

protected:
    bool startTournament() override;
    bool isReadyToJoin() const override;
    void onSigningUpSuccess(const JSONNode& data) override;
    std::shared_ptr<TournamentInGameController> newInGameController() override;
    std::string showPreLosePref() const override { return "SweetTourShowPrelose"; }
};

}
