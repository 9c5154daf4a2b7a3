#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Closes the popup on top, if a tap beside it may do that.
class ActivePopupCloser : public Scriptlet {
public:
    void closeActivePopup();
    static void describe(Describe<ActivePopupCloser>&);
};

}
