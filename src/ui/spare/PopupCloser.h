// Closes the popup on its node by itself.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PopupCloser : public Scriptlet {
public:
    float closeDelay = 2; // seconds of real time

    void onStart() override;
    static void describe(Describe<PopupCloser>&);
};

}
