// Of the toggles that name it one at most is on.
#pragma once

#include "engine/scene/Scriptlet.h"

namespace engine {

class ToggleGroup : public Scriptlet {
public:
    bool allowsNone = false; // a touch may switch the last one off
    static void describe(Describe<ToggleGroup>&);
};

}
