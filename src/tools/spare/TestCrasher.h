// Two buttons that log errors, beside the main thread and on it.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TestCrasher : public Scriptlet {
public:
    void onGui() override;
    static void describe(Describe<TestCrasher>&);
};

}
