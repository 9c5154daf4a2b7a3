// What is heard of a person: their steps, by what they walk on, their hammer, their yawn. Only of those who are in the
// picture; the events of their moves tell when.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DollSounds : public Scriptlet {
public:
    void step();
    void hit() { play("hammer"); }
    void yawn() { play("yawn"); }
    static void describe(Describe<DollSounds>&);

private:
    void play(const std::string& sound);
};

}
