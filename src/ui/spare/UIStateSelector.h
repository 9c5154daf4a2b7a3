// Several things with states, by their number.
#pragma once

#include "ui/view/OnOffObjects.h"

namespace game {

class UIStateSelector : public Scriptlet {
public:
    std::vector<Ref<UIState>> states;

    // Both give the state that is now shown; 0 for a number that none has.
    int getState(int stateIndex) const;
    int setState(int stateIndex, int state);

    static void describe(Describe<UIStateSelector>&);
};

}
