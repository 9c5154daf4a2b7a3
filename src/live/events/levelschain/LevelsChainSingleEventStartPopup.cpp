#include "live/events/levelschain/LevelsChainSingleEventStartPopup.h"

#include "live/events/levelschain/LevelsChainSingleEvent.h"

namespace game {

DESCRIBE(LevelsChainSingleEventStartPopup) { d.base<SinglePlayerEventStartPopup>(); }

bool LevelsChainSingleEventStartPopup::onPlayButtonClicked() {
    auto event = singleEvent().as<LevelsChainSingleEvent>();
    closePopup();
    if (event) event->goToSingleEventsScene();
    return bool(event);
}

}
