/*
 * Asks the condition ten times a second, then shows the nodes and stops asking.
 */
#include "lobby/light/StorySwitch.h"

#include "dialogue/Lua.h"

namespace game {

DESCRIBE(StorySwitch) {
    d.base<Scriptlet>();
    d.field("condition", &StorySwitch::condition);
    d.field("nodes", &StorySwitch::nodes);
}

void StorySwitch::show(bool isOn) {
    for (auto& one : nodes)
        if (one) one->setActive(isOn);
}

Steplet StorySwitch::watch() {
    constexpr double often = 0.1; // seconds
    while (!Lua::isTrue(condition)) {
        // Repeated at each round, so a node that something else switches on goes off again.
        show(false);
        co_yield Seconds{often};
    }
    show(true);
}

}
