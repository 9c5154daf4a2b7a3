// Fades the speed of the game to a new one. The fade itself takes unscaled time, so that it also leads out of a stop.
#pragma once

#include "core/game.h"
#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TimeScaleManagerMB : public Scriptlet {
public:
    Event<> onTargetTimeScaleChangeEvent; // also when it was near enough already

    float targetTimeScale() const { return target_; }
    void setTargetTimeScale(float target);
    bool isFading() const { return isFading_; }
    double timeScale() const;

    void onFrame() override;
    static void describe(Describe<TimeScaleManagerMB>&);

private:
    float fadingDuration_ = 0;
    Curve fading_ = Curve::linear(0, 0, 1, 1);
    float approximation_ = 0.01f;
    float target_ = 1;
    double startTime_ = 0, startScale_ = 1;
    bool isFading_ = false;
};

}
