// The tournament is over, and the server counts.
#pragma once

#include "live/tournaments/windows/TournamentPopup.h"

namespace game {

class TournamentCountingResults : public TournamentPopup {
public:
    static void describe(Describe<TournamentCountingResults>&);

protected:
    void show() override { countTo(controller()->endOfCounting()); }
};

}
