#include "live/events/puzzle/PuzzleEvent.h"

namespace game {

DESCRIBE(PuzzleEvent) { d.base<SinglePlayerEventWithLevelsPack>(); }

bool PuzzleEvent::startNewEvent() {
    setLastShownLevel(0);
    return SinglePlayerEventWithLevelsPack::startNewEvent();
}

std::vector<std::string> PuzzleEvent::runPrefs() const {
    auto prefs = SinglePlayerEventWithLevelsPack::runPrefs();
    prefs.push_back(key(lastShownKey));
    return prefs;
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
