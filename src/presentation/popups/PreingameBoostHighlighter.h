// Draws the player's eye to a boost that isn't chosen: now one, then another.
#pragma once

#include "engine/draw/Particles.h"
#include "presentation/popups/PreingameBoostController.h"

namespace game {

class PreingameBoostHighlighter : public Scriptlet {
public:
    double delay = 2; // seconds between two
    std::vector<Ref<PreingameBoostController>> boostControllers;
    Ref<Particles> highlighEffect; // goes from boost to boost

    void onStart() override { startSteplet(highlight()); }
    static void describe(Describe<PreingameBoostHighlighter>&);

private:
    Steplet highlight();
};

}
