// For developers: how all resources stand and when they grow, as lines over the game.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ResourceTimerWidget : public Scriptlet {
public:
    void onGui() override;
    static void describe(Describe<ResourceTimerWidget>&);

private:
    float left = 10, top = 10, width = 600, height = 24; // of the first line, in pixels
};

}
