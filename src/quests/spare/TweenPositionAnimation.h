// Something flies in a light bow from one place of the world to another, and grows or shrinks on its way.
#pragma once

#include "engine/base/Curve.h"
#include "quests/questlog/QuestLogAnimation.h"

namespace game {

class TweenPositionAnimation : public QuestLogAnimation {
public:
    Curve curve = Curve::linear(0, 0, 1, 1);
    float speedAnimation = 2; // units of the world in a second
    float endScaleValue = 2, deflection = 0.4f;
    std::string startFlySound, endFlySound;

    // The places where it starts and ends; maybe the speed, the size at the end and the deflection of the next flight.
    void init(const std::vector<Value>& parameters) override;
    void startAnimation(Ref<SceneNode> additionalObject) override; // without one its own node flies
    void resetAnimation();                                         // back to where it started

    double timeToFly = 0; // seconds

    static void describe(Describe<TweenPositionAnimation>&);

protected:
    Ref<SceneNode> tweenedSceneNode_;

private:
    void generatePath();
    void onLanded();

    Vec3 startPosition_, targetPosition_, scaleBackup_;
    std::array<Vec3, 4> transitionPoints_;
    bool hasPath_ = false;
};

// Between the player's gold and its own place.
class CoinsTopPanelFlyAnimation : public TweenPositionAnimation {
public:
    bool direction = true; // from the gold

    void init(const std::vector<Value>& parameters) override; // the direction
    void startAnimation(Ref<SceneNode> additionalObject) override;

    static void describe(Describe<CoinsTopPanelFlyAnimation>&);
};

}
