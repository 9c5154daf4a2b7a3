// Counts the tries until a level is won. One that was left before its first move is none.
#pragma once

#include "live/tournaments/kinds/AttemptTournamentController.h"
#include "live/tournaments/kinds/FMTournamentInGameController.h"

namespace game {

class AttemptTournamentInGameController : public FMTournamentInGameController {
public:
    explicit AttemptTournamentInGameController(const Ref<AttemptTournamentController>& controller)
        : FMTournamentInGameController(controller), controller_(controller) {}

    int failedTries() const; // before this one, up to 3
    int winBrings() const override {
        return AttemptTournamentController::attemptScores[size_t(failedTries())];
    }

    // What the last win has brought, for the bubble.
    int blobScores() const { return blobScores_; }
    int blobMedal() const { return blobMedal_; } // see CupsView::Cups

protected:
    void onLevelBegins() override { isCounted_ = false; }
    void onFirstMove() override;
    void onLevelWon() override;

private:
    Ref<AttemptTournamentController> controller_;
    int blobScores_ = 0, blobMedal_ = 0;
    bool isCounted_ = false; // this try
};

}
