// Ends its node when it is told to, for example by the end of an animation.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/scene/SceneNode.h"

namespace game {

class ItselfDestroyer : public Scriptlet {
public:
    Action<> destroyHandler; // called once before

    void destroySelf();
    static void describe(Describe<ItselfDestroyer>&);
};

}
