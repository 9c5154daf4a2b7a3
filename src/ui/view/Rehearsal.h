// Lets all skeletons below its node go through their moves, over and over, to look at them.
#pragma once

#include "core/game.h"
#include "engine/motion/Skeletal.h"

namespace game {

class Rehearsal : public Scriptlet {
public:
    std::vector<std::string> acts;  // "walk", or "walk talk": the second one lies over the first
    std::vector<std::string> views; // all acts from each
    double seconds = 2;             // for an act

    void onStart() override { startSteplet(play()); }
    static void describe(Describe<Rehearsal>&);

private:
    Steplet play();
};

}
