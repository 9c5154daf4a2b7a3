// Closes the popup on top, if a tap beside it may do that.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ActivePopupCloser : public Scriptlet {
public:
    void closeActivePopup();
    static void describe(Describe<ActivePopupCloser>&);
};

}
