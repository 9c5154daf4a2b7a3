/*
 * Closes itself and leads to the map if the player is on the island; the answer is true for an
 * event with a map even when no scene has to be loaded.
 */
#include "live/events/levelschain/LevelsChainSingleEventStartPopup.h"

#include "live/events/levelschain/LevelsChainSingleEvent.h"

namespace game {

DESCRIBE(LevelsChainSingleEventStartPopup) { d.base<SinglePlayerEventStartPopup>(); }

bool LevelsChainSingleEventStartPopup::onPlayButtonClicked() {
    auto event = singleEvent().as<LevelsChainSingleEvent>();
    closePopup();
    if (event && BaseSinglePlayerEvent::isOnIsland())
        event->goToSingleEventsScene(); // else it is open already
    return bool(event);
}

}
