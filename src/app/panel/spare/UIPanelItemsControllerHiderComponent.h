// Lets the signs of its scene slide away at the start.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class UIPanelItemsControllerHiderComponent : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<UIPanelItemsControllerHiderComponent>&);
};

}
