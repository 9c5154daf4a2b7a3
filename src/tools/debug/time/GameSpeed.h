// How fast the game runs for those who make it. It is a factor of its own: what a window holds stays held.
#pragma once

#include "core/game.h"
#include "engine/base/Lock.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GameSpeed : public Scriptlet {
public:
    static constexpr float fastest = 100;

    static float factor();
    static void set(float factor);
    static void describe(Describe<GameSpeed>&);

private:
    float factor_ = 1;
    Lock hold_;
};

}
