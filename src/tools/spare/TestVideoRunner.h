// Plays one video over everything.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TestVideoRunner : public Scriptlet {
public:
    std::string path;

    void run();
    static void describe(Describe<TestVideoRunner>&);
};

}
