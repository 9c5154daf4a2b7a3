// Before the win popup the HUD makes room and the board leaves the screen. How it leaves is up to the class in the scene.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BasePreWinAnimation : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> ingameParts; // that shrink away

    virtual double hideIngameParts(); // the seconds that it takes

    static void describe(Describe<BasePreWinAnimation>&);
};

}
