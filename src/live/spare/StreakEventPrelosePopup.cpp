#include "live/spare/StreakEventPrelosePopup.h"

#include "live/events/streak/StreakEvent.h"

namespace game {

DESCRIBE(StreakEventPrelosePopup) {
    d.base<EventMovesEndPopup>();
    d.field("rewards", &StreakEventPrelosePopup::rewards);
}

void StreakEventPrelosePopup::objectiveInit(const PopupArguments& arguments) {
    EventMovesEndPopup::objectiveInit(arguments);
    auto streak = singleEvent().as<StreakEvent>();
    size_t stage = streak ? size_t(streak->tempProgress) : 0;
    if (stage > 0 && stage <= rewards.size()) rewards[stage - 1]->setActive(true);
}

}
