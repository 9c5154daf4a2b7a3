/*
 * Reads and sets the state of one entry of a list by its index.
 */
#include "ui/spare/UIStateSelector.h"

namespace game {

DESCRIBE(UIStateSelector) {
    d.base<Scriptlet>();
    d.field("states", &UIStateSelector::states);
}

int UIStateSelector::getState(int stateIndex) const {
    return stateIndex >= 0 && size_t(stateIndex) < states.size() ? states[size_t(stateIndex)]->currentState
                                                                 : 0;
}

int UIStateSelector::setState(int stateIndex, int state) {
    // A state of -1 leaves the entry as it was and gives 0, whatever state it shows.
    if (state < 0 || stateIndex < 0 || size_t(stateIndex) >= states.size()) return 0;
    return states[size_t(stateIndex)]->setState(state);
}

}
