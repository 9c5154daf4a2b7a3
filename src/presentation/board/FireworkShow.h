// The big firework goes off: its rockets rise one after the other and burst above the board in the colours of its lamps.
// BonusShow puts it on its node.
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"
#include "engine/scene/SceneNode.h"

namespace game {

class FireworkShow : public Scriptlet {
public:
    static constexpr double hiss = 0.5, rise = 0.5,
                            pause = 0.08; // seconds: before the rockets, of each, between them

    void start(Vec3 middle, const std::vector<Colour>& colours);

    static void describe(Describe<FireworkShow>&);

private:
    void launch(Vec3 from, Vec3 to, Colour colour);
    void burst(Vec3 place, Colour colour);
};

}
