/*
 * Fills the window before a loss with what the level has collected for the event, found by the
 * names of the labels' nodes; where the amount is 0, the label's whole parent is hidden.
 */
#include "live/events/collect/CollectEventMovesEndPopup.h"

#include "live/events/collect/CollectSinglePlayerEvent.h"

namespace game {

DESCRIBE(CollectEventMovesEndPopup) {
    d.base<EventMovesEndPopup>();
    d.field("progressText", &CollectEventMovesEndPopup::progressText);
}

void CollectEventMovesEndPopup::objectiveInit(const PopupArguments& arguments) {
    EventMovesEndPopup::objectiveInit(arguments);
    auto stall = singleEvent().as<CollectSinglePlayerEvent>();
    for (auto& label : progressText) {
        int amount = stall->temporaryCollectedData[label->node()->name];
        label->text = Text::toText(amount);
        label->node()->parent()->setActive(amount > 0);
    }
}

}
