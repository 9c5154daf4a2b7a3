// A short animation that a cut-scene puts into the island, such as a boat that comes in. It may wear the looks of things
// that are there, takes triggers, and gives the camera a point to follow.
//
//   instantiate(blueprint)->get<OneShotAnim>()->init("boat", {this, &CutScene::goOn});
//   OneShotAnim::spawned("boat")->setTrigger("leave");
#pragma once

#include "core/game.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Skeletal.h"

namespace game {

class IsoFieldObject;

class OneShotAnim : public Scriptlet {
public:
    struct MimicParams {
        Ref<SpriteRenderer> spriteRenderer;
        std::string isoObjectName; // whose look it has from the beginning; empty: its own
        std::string variant;       // another picture of that look: "island/buildings/{0}_afloat_left"
        static void describe(Describe<MimicParams>&);
    };
    std::vector<Ref<Animator>> animators;
    std::vector<MimicParams> mimicObjects;
    std::vector<Ref<Particles>> particles;
    Ref<Skeletal> spineAnimation;
    std::string spineFocusBoneName; // the camera follows it
    Ref<SceneNode> focus;           // or this; neither: its node
    std::string replaces;           // the thing or person of the island that is away meanwhile
    bool isForPhoto = false;        // is still there when the picture of the day is taken, and goes after it

    // Calls back at once, or when the first move of its skeleton has ended.
    void init(const std::string& customName, Action<> spawnCallback);
    static Ref<OneShotAnim> spawned(const std::string& customName);

    Ref<SceneNode> focusTransform() const;
    void setTrigger(const std::string& triggerName,
                    const std::string& objectName = {}); // empty: all animators
    // The mimic is known by its node's name. Without a state, or with an unknown one: the look that the thing has now.
    void tryApplyMimic(const std::string& mimicName, const std::string& isoObjectName,
                       const std::string& isoObjectStateName = {});
    void applyMimic(const std::string& mimicName, const Ref<Sprite>& sprite);
    void destroyAnim(float delay); // seconds; its particles stop at once

    void onDestroy() override;
    static void describe(Describe<OneShotAnim>&);

private:
    Ref<Sprite> spriteOf(const std::string& isoObjectName, const std::string& stateName = {}) const;
    void onSpineAnimationCompleted();
    void error(const std::string& text) const;

    std::string customName_;
    Ref<IsoFieldObject> replaced_;
    Action<> spawnCallback_;
};

}
