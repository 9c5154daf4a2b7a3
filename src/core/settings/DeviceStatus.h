// The shape of the screen, and whether it may turn. Init is called once at the start.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class DeviceStatus : public Scriptlet {
public:
    enum class DeviceStatusBlockMode { None, Portrait, Landscape };
    enum class AspectRatioSupport { Aspect3by2, Aspect16by9, Aspect16by10, Unsupported };

    // Screens smaller than `minSizeToAllow` inches may not turn; in landscape mode 0 forbids it to all.
    void init(DeviceStatusBlockMode blockMode, float minSizeToAllow);

    Vec2 resolution() const { return Screen::size(); } // pixels
    engine::Orientation orientation() const { return Screen::orientation(); }
    float screenSizeInInches() const;
    float aspectRatioFloat() const;
    AspectRatioSupport aspectRatio() const;
    bool aspectRationHigherThan(AspectRatioSupport aspectRatio) const;

    bool isRotationLock() const { return isRotationLock_; }
    bool isRotationForbidden() const { return isRotationForbidden_; }
    void lockRotation();
    void unlockRotation(); // does nothing where turning is forbidden

    Event<Vec2> onResolutionChange;
    Event<engine::Orientation> onOrientationChange;

    static void describe(Describe<DeviceStatus>&);

private:
    DeviceStatusBlockMode mode_ = DeviceStatusBlockMode::None;
    bool isRotationLock_ = false, isRotationForbidden_ = false;
};

}
