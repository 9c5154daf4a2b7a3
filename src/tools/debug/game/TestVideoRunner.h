#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// Plays one video over everything.
class TestVideoRunner : public Scriptlet {
public:
    std::string path;

    void run();
    static void describe(Describe<TestVideoRunner>&);
};

}
