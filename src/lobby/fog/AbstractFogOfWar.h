// Clouds over a part of the island, as long as a rule says so.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class AbstractFogOfWar : public Scriptlet {
public:
    virtual bool shouldBeActive() const = 0;
    virtual void enableFog() = 0;
    virtual void disableFog(float duration = 0) = 0; // seconds of fading
    void init() { shouldBeActive() ? enableFog() : disableFog(); }

    static void describe(Describe<AbstractFogOfWar>&);
};

}
