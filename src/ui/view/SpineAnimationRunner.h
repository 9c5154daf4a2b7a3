// Loads a skeleton, puts it below `parent` in place of its stand-ins, and plays a chain of moves.
#pragma once

#include "engine/base/UiEvent.h"
#include "engine/motion/Skeletal.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class SpineAnimationRunner : public Scriptlet {
public:
    struct AnimData {
        std::string name;
        bool loop = false;
        float delay = 0; // seconds, before it begins
        static void describe(Describe<AnimData>&);
    };

    AssetReference spineAsset;
    UiEvent onAssetLoad; // a frame after it has begun to play
    bool runAtStart = true, loadAsync = true;
    Ref<SceneNode> parent;
    std::vector<Ref<SceneNode>> objectsToDisable; // the stand-ins
    bool loopAnimationsChain = false;
    std::vector<AnimData> animations;

    void runAllAnimations(); // each call makes another skeleton

    void onStart() override { startSteplet(start()); }
    static void describe(Describe<SpineAnimationRunner>&);

protected:
    virtual Steplet start();
    virtual void onAssetLoaded();
    virtual void onAnimationComplete(const TrackEntry& entry);
    // Absent, with a warning, when there is none to be had.
    Ref<Skeletal> makeSkeleton(const Ref<SceneNode>& place, const std::string& skin);

    Ref<Skeletal> anim_;

private:
    void runChain();
    Steplet tellLoaded();

    size_t currentAnimationIndex_ = 0; // that have been completed in this chain
};

}
