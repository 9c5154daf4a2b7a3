// Keeps a skeleton alive: a move of the first group, then one of the second, and so on, again and again. Which one of a group
// is chance, but none comes again before all of its group were there, nor twice in a row. The owner may ask for a shake in
// between.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/motion/Skeletal.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class SpineRandomAnimationBehaviour : public Scriptlet {
public:
    struct Clip {
        std::string name = "idle";
        int minRandLoop = 1, maxRandLoop = 1; // it plays so many times
        static void describe(Describe<Clip>&);
    };
    struct ClipVariants {
        std::vector<Clip> clips; // at least one
        int index = -1;          // the next one; -1: they aren't mixed yet
        const Clip& next(Random& chance);
        static void describe(Describe<ClipVariants>&);
    };

    std::vector<ClipVariants> animationParts;
    std::vector<Clip> shakeClips;
    Ref<SceneNode> spineAnimationParent; // where the skeleton is; absent: the own node
    bool showShakeAnim = false;          // the next move is a shake

    void onStart() override;
    static void describe(Describe<SpineRandomAnimationBehaviour>&);

private:
    void runAnimations();
    void runAnimation(const std::string& animName);
    void onAnimationComplete(const TrackEntry& entry);

    Ref<Skeletal> skeleton_;
    size_t groupIndex_ = 0; // that comes next
    int loopCount_ = 0;     // plays of the present move that are still to come
};

}
