// Keeps what is below its node free of notches and rounded corners. The node's rectangle fills the canvas otherwise.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SafeArea : public Scriptlet {
public:
    bool conformX = true, conformY = false; // in which direction

    void onCreate() override;
    static void describe(Describe<SafeArea>&);

private:
    void fit();
};

}
