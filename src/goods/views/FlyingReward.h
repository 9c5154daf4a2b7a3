// One thing on its way to where it is counted, wherever that moves meanwhile. FlyingRewardAnimation adds it to a picture.
#pragma once

#include "goods/views/FlyingRewardDestination.h"
#include "goods/views/FlyingRewardParametersPresetsContainer.h"

namespace game {

struct FlightPath {
    std::vector<Vec3> points = {};       // in the world; four of them replace the bow
    Ref<SceneNode> destination = {};     // in place of the registered one
    float flyTime = 0;                   // seconds; 0: as its preset says
    bool useOriginalDestination = false; // it ends at the fourth point instead
};

class FlyingReward : public Scriptlet {
public:
    struct Way {
        std::string destinationName;
        FlyingRewardParametersPreset preset;
        FlightPath path;
        double delay, seconds;
        bool isRealTime;
    };
    void fly(Way way, Action<> landed); // what has nowhere to go fades on the spot

    void onDestroy() override;
    static void describe(Describe<FlyingReward>&);

private:
    Ref<FlyingRewardDestination> registered() const;
    void take(const Ref<FlyingRewardDestination>& destination);
    void move(float share);
    void resize(float share);
    void land();
    void fade();
    Ref<SceneNode> place() const;
    Vec3 end() const; // all in the space of its parent
    Vec3 point(float share) const;
    Vec3 aside(Vec3 way) const;

    Way way_;
    Action<> landed_;
    Ref<FlyingRewardDestination> destination_;
    Lock expected_, frozen_; // its sign, its counter
    Vec3 start_;
    float startShare_ = 0, startSize_ = 1, bend_ = 0;
    float top_ = std::numeric_limits<float>::max(); // it stays below
    bool isFading_ = false;
};

}
