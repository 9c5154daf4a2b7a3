// Small movements for decoration, each a component that needs no code.
#pragma once

#include "core/game.h"
#include "engine/base/Random.h"
#include "engine/draw/Particles.h"
#include "engine/draw/SpriteRenderer.h"

namespace game {

// Turns for ever, also while the game stands.
class InfinitRotation : public Scriptlet {
public:
    int rotationSpeed = 5; // degrees a second
    Vec3 rotationVector{0, 0, 1};
    void onFrame() override;
    static void describe(Describe<InfinitRotation>&);
};

// Has the same size in the world wherever it is put.
class OneScaler : public Scriptlet {
public:
    float optimalScale = 0.17f;
    void onStart() override;
    static void describe(Describe<OneScaler>&);
};

// Gives each sprite its size, however large its picture is.
class SpriteRenderersScaler : public Scriptlet {
public:
    std::vector<Ref<SpriteRenderer>> renderers;
    std::vector<Vec2> sizes; // one for each
    void onStart() override;
    static void describe(Describe<SpriteRenderersScaler>&);
};

// Switches its node off for good where the game runs too slowly for it.
class VFXDisabler : public Scriptlet {
public:
    static constexpr double checkTime = 30; // seconds between two looks; the first one only begins to count
    int minTargetFPS = 30;
    void onFrame() override;
    static void describe(Describe<VFXDisabler>&);

private:
    double checkedAt_ = -1;
    int frames_ = 0;
    bool isArmed_ = false;
};

// Drifts about and breathes, never twice the same way.
class RandomBehaviour : public Scriptlet {
public:
    Vec2 moveSpeed{0.1f, 0.3f}, moveDuration{1, 3}; // units a second, seconds: from and to
    float reach = 0.5f;                             // units; from there on it turns back
    Vec2 scale{0, 0.1f}, scaleDuration{1, 2};       // what is added to a size of 1

    void startSomeRandomStuff();
    void onEnable() override;
    static void describe(Describe<RandomBehaviour>&);

private:
    Steplet move();
    Steplet breathe();
    float between(Vec2 range);

    Vec3 strayed_;                   // so far from where it began
    static inline Random chance_{1}; // of all of them, so that no two move alike, and of no game
};

}
