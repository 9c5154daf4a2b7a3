/*
 * Switches groups of nodes, either by the memory of the device or by the number of a state. Both
 * go through OnOffObjects, where turning a group off also shows its offObjects.
 */
#include "ui/view/OnOffObjects.h"

#include "engine/device/Device.h"

namespace game {

DESCRIBE(OnOffObjects) {
    d.field("onObjects", &OnOffObjects::onObjects);
    d.field("offObjects", &OnOffObjects::offObjects);
}
DESCRIBE(OnOffObjectsScriptlet) {
    d.base<Scriptlet>();
    d.field("onOffObjects", &OnOffObjectsScriptlet::onOffObjects);
}
DESCRIBE(HighPerfomanceOnOffObjects) {
    d.base<Scriptlet>();
    d.field("onOffObjects", &HighPerfomanceOnOffObjects::onOffObjects);
}
DESCRIBE(UIState) {
    d.base<Scriptlet>();
    d.field("states", &UIState::states);
    d.field("currentState", &UIState::currentState);
}

// Exactly 2048 megabytes still counts as off.
void HighPerfomanceOnOffObjects::onEnable() { onOffObjects.setStatus(Device::memoryMb() > enoughMemory); }

int UIState::setState(int state) {
    // With three states, 0 to 2 choose one and 3 turns all off, while -1 and 4 only return the
    // present number.
    if (state < 0 || state > int(states.size())) return currentState;
    currentState = state;
    // The others go off first, so that a node shared by several states ends up as the chosen one
    // wants it.
    for (size_t i = 0; i < states.size(); ++i)
        if (int(i) != state) states[i].off();
    if (state < int(states.size())) states[size_t(state)].on();
    return currentState;
}

}
