#include "live/events/puzzle/PuzzleEvent.h"

namespace game {

DESCRIBE(PuzzleEvent) { d.base<SinglePlayerEventWithLevelsPack>(); }

bool PuzzleEvent::startNewEvent() {
    setLastShownLevel(0);
    return SinglePlayerEventWithLevelsPack::startNewEvent();
}

void PuzzleEvent::doNonRewardAction(Action<> done) {
    if (isWin())
        openEventPopup(mainPopupName, std::move(done));
    else
        done();
}

void PuzzleEvent::debugSetProgress(int progress) {
    SinglePlayerEventWithLevelsPack::debugSetProgress(progress);
    setLastShownLevel(progress);
}

}
