/*
 * Carries the toggle of the hint window over into the event when the play button is pressed: a
 * toggle that is on means no more hints.
 */
#include "live/events/collect/CollectEventHintPopup.h"

#include "live/events/collect/CollectSinglePlayerEvent.h"

namespace game {

DESCRIBE(CollectEventHintPopup) {
    d.base<SinglePlayerEventMainPopup>();
    d.field("dontShowAgain", &CollectEventHintPopup::dontShowAgain);
}

bool CollectEventHintPopup::onPlayButtonClicked() {
    if (auto stall = singleEvent().as<CollectSinglePlayerEvent>())
        stall->setHintPopupWanted(!dontShowAgain->isOn());
    return SinglePlayerEventMainPopup::onPlayButtonClicked();
}

}
