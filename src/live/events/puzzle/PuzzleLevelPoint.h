// A level of the way beside the photograph: ahead, won, or the one to play, where the boat lies.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class PuzzleLevelPoint : public Scriptlet {
public:
    Ref<SceneNode> level, levelPassed;

    void setAsLevel() { show(false); }
    void setAsPassed() { show(true); }
    static void describe(Describe<PuzzleLevelPoint>&);

private:
    void show(bool isPassed);
};

}
