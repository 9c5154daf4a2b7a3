// Moves a person over the field: along a smooth way to a tile, or round on the spot.
//
// A walk or a turn tells its end once, unless flush() or forceComplete() comes before.
#pragma once

#include "engine/motion/Tween.h"
#include "lobby/characters/ComputableRoute.h"
#include "lobby/field/FieldTiles.h"

namespace game {

class IsoAlive;

class IsoAliveDriver : public std::enable_shared_from_this<IsoAliveDriver> {
public:
    explicit IsoAliveDriver(IsoAlive& person);

    bool isFastForward = false;     // everybody runs
    bool isForceCompleting = false; // turns take no time

    // `specialBool` is a flag of the person's animator that is on as long as they walk: "run" makes them run. Where no
    // way leads there, they go as near as they can.
    void walk(TileLight target, std::string specialBool, std::optional<float> finalAngle,
              Action<> onComplete);
    void rotateWithAnim(float heading, Action<> onComplete);
    void plan(TileLight target, float finalAngle); // a walk that begins once they have got up
    void forceComplete();                          // they are there at once
    void flush();

    void setHeading(float angle);
    void setPosition(Vec2 tiles);

    bool isWalking() const { return walkSteplet_.isRunning(); }
    std::optional<TileLight> target() const { return currentTarget_; } // of the walk; where they will stop

private:
    Steplet mainDriverSteplet(std::vector<Vec2> route);
    void arrive(Vec2 place);
    float currentSpeed();
    void setBool(const std::string& name, bool value);

    Ref<IsoAlive> person_;
    Action<> onComplete_;
    std::optional<TileLight> currentTarget_;
    std::string currentSpecialBool_;
    std::optional<float> moveTargetAngle_, rotateTargetAngle_;
    Tween turn_;
    Steplet walkSteplet_;
};

}
