// Lets a doll do what the states of the animator beside it say (PlayMove), keeps its feet in step with the way that it
// covers on the picture, and lets it blink.
//
// Feet that stand on the ground stay where they are: a walk follows the way, not time, and who turns on the spot takes
// small steps.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/motion/Skeletal.h"
#include "engine/motion/StateHook.h"

namespace game {

class HeadingView;

class DollView : public Scriptlet {
public:
    // "idle", "walk" and "run" are for the feet; all others lie over standing.
    void play(const std::string& move);
    void carry(const std::string& move); // lies between both; empty: nothing any more
    double secondsOf(const std::string& move);
    // How far the next walk leads over the picture, in tiles' edges: its steps become a little longer or shorter, so that
    // the last one ends with both feet together.
    void setWay(double way) { way_ = way; }

    void onEnable() override;
    void onMotion() override;
    static void describe(Describe<DollView>&);

private:
    void moveFeet();
    double stretch(double round) const;
    void blink();

    Ref<Skeletal> skeleton_;
    Ref<HeadingView> heading_;
    std::string feet_ = "idle"; // as the state wants them
    Vec2 place_;
    float angle_ = 0;
    double way_ = 0, rounds_ = 0; // left to go; of the walk's clip that are over
    double untilBlink_ = 0;
    static inline Random chance_{11}; // decoration, as every blink
};

// While its node is shown, the doll above it carries something.
class CarriedThing : public Scriptlet {
public:
    std::string move;

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<CarriedThing>&);
};

// A state of the animator shows a move, or the one of its own name.
class PlayMove : public StateHook {
public:
    std::string move;

    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<PlayMove>&);

protected:
    std::string moveOf(const StateInfo& state) const;
};

// The same for something that a person does: a state with `seconds: 1, speed: pace` lasts as long as the move of this
// very doll. A "cancel" from before it began doesn't end it.
class PlayAction : public PlayMove {
public:
    void onEnter(Animator& animator, const StateInfo& state, int layer) override;
    static void describe(Describe<PlayAction>&);
};

}
