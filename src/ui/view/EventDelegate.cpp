/*
 * Keeps lasting actions in a described event and one-shots in a private list that is emptied as it
 * runs.
 */
#include "ui/view/EventDelegate.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(EventDelegate) { d.field("actions", &EventDelegate::actions); }

void EventDelegate::add(Action<> action, bool isOneShot) {
    if (isOneShot)
        oneShots_.push_back(std::move(action));
    else
        actions.add(std::move(action));
}

void EventDelegate::execute() {
    actions.raise();
    // The list is taken out before the loop, so a one-shot added by another one waits for the next
    // execute.
    for (auto& action : std::exchange(oneShots_, {})) action();
}

void EventDelegate::execute(const std::vector<EventDelegate*>& list) {
    for (EventDelegate* one : list)
        if (one) one->execute();
}

}
