// A variant of the swap game, for scenes that name it: at the end of a won level the moves that are left become line
// bonuses, six at a time.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "level/session/scenarios/AutoCompleting.h"

namespace game {

class KDInGameCycleController : public FMInGameCycleController {
public:
    static constexpr int linesAtOnce = 6;

    void onCreate() override;
    static void describe(Describe<KDInGameCycleController>&);

protected:
    bool startPreWin() override;

private:
    void spendMove();

    Ref<AutoCompleting> autoCompleting_;
    bool failurePrevWinStep_ = false; // there was no room for a line
};

}
