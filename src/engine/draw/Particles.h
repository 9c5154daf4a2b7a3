// Throws out sprites that fly, turn, change and vanish: sparks, splinters, smoke.
//
// All lengths and speeds are in the emitter's own space as it stands when a particle is born; later the particle
// goes its own way, or moves with the node if it `follows`. Where two numbers are given, each particle gets one
// between them. Playing, stopping, clearing and advancing go for all emitters below the node, too. An emitter
// starts afresh when its node is switched on. The clock moves it, with and without a display.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/base/Curve.h"
#include "engine/base/Random.h"
#include "engine/draw/Renderer.h"

namespace engine {

class Particles : public Renderer {
public:
    Ref<Sprite> sprite;
    float duration = 1; // seconds of throwing
    bool loop = false;
    bool playOnEnable = true;
    bool follows = false;
    bool realTime = false; // goes on at time scale 0

    int burst = 0;  // so many at once, at the start and at the start of each loop
    float rate = 0; // then so many a second

    Vec2 lifetime{1, 1};    // seconds
    Vec2 speed{1, 1};       // units a second
    Vec2 direction{0, 360}; // degrees, counter-clockwise from the right
    Vec2 gravity;           // what is added to the speed each second
    float radius = 0;       // born within this distance
    Vec2 size{1, 1};        // of the sprite's own
    Vec2 angle{0, 0};       // degrees
    Vec2 spin{0, 0};        // degrees a second
    Colour colour;
    Colour lastColour; // what the colour is multiplied by towards the end: "#ffffff00" fades

    // What the size is multiplied by, over the share of life that has passed; empty: it stays.
    Curve growth;

    void play();
    void stop(); // the living ones finish
    void clear();
    void advance(double seconds); // beside the clock

    int count() const { return int(living_.size()); }
    double time() const { return time_; } // since the start of this play, or of this loop
    bool isPlaying() const { return isPlaying_; }

    Bounds bounds() const override;
    void draw(Brush&) override;
    void onEnable() override;
    static void describe(Describe<Particles>&);

private:
    friend class Engine;
    static void advanceAll();       // a pass of the frame
    static inline Random chance{1}; // the same splinters in each run

    struct Particle {
        double born; // on the emitter's clock
        float life, size, angle, spin;
        Vec2 start, speed;
        Affine place; // of the emitter at its birth
    };
    template<class Job> void forAll(const Job& job);
    void start();
    void advanceOne(double seconds);
    void emit(double born);
    Affine placeOf(const Particle& particle) const;

    std::vector<Particle> living_;
    double clock_ = 0, time_ = 0;
    double owed_ = 0; // the part of a particle that the rate has saved up
    bool isPlaying_ = false;
};

}
