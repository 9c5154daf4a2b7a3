// Says once a level what would be lost with it, such as the kites of an event. Whoever knows that brings the popup; this is
// the part of it with the two answers.
//
//   StakeWarning::ask(*level, {this, &PreExitPopup::close});
#pragma once

#include "models/catalogue/LvlModel.h"
#include "ui/popups/Popup.h"

namespace game {

class StakeWarning : public Scriptlet {
public:
    // Whether the player gives up all the same: at once when nothing else is lost, and then it returns false. Who only closes the
    // popup doesn't answer.
    static bool ask(const LvlModel& level, Action<bool> answered);

    static void describe(Describe<StakeWarning>&);

private:
    void giveUp() { answer(true); }
    void keepTrying() { answer(false); }
    void answer(bool givesUp);

    Action<bool> answered_;
};

}
