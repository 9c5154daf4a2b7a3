/*
 * Derives the size and shape of the screen from its resolution, locks the rotation where mode and
 * size ask for it, and passes the screen's events on to its own listeners. Call init first: it
 * sets the mode that lockRotation goes by.
 */
#include "core/settings/DeviceStatus.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Text.h"

namespace game {

namespace {

constexpr float aspectEps = 0.08f;
constexpr float ratios[] = {1.5f, 1.777f, 1.6f}; // by AspectRatioSupport

}

DESCRIBE(DeviceStatus) { d.base<Scriptlet>(); }

void DeviceStatus::init(DeviceStatusBlockMode blockMode, float minSizeToAllow) {
    mode_ = blockMode;
    isRotationLock_ = isRotationForbidden_ = false;
    DebugConsole::log(Text::format("Screen size {0}x{1}: {2:0.0} inches.", resolution().x, resolution().y,
                                   screenSizeInInches()));
    // A 1920x1080 screen at 400 dpi measures about 5.5 inches, so a minimum of 7 makes it small.
    // With a minimum of 0, Landscape locks and Portrait stays free.
    bool isSmall = minSizeToAllow >= screenSizeInInches();
    if ((mode_ == DeviceStatusBlockMode::Landscape && (minSizeToAllow == 0 || isSmall)) ||
        (mode_ == DeviceStatusBlockMode::Portrait && isSmall)) {
        isRotationForbidden_ = true;
        lockRotation();
    }
    Screen::resized.add({this, [this] { onResolutionChange.raise(resolution()); }});
    Screen::turned.add({this, [this] { onOrientationChange.raise(orientation()); }});
}

float DeviceStatus::screenSizeInInches() const { return resolution().length() / Screen::dpi(); }
float DeviceStatus::aspectRatioFloat() const { return resolution().x / resolution().y; }

// The ranges overlap and the first match wins: 1.55 lies within 0.08 of both 1.5 and 1.6 and gives
// index 0.
DeviceStatus::AspectRatioSupport DeviceStatus::aspectRatio() const {
    float ratio = aspectRatioFloat();
    for (int i = 0; i < 3; ++i)
        if (std::abs(ratio - ratios[i]) < aspectEps) return AspectRatioSupport(i);
    return AspectRatioSupport::Unsupported;
}

// The screen must exceed the ratio by more than the tolerance: against 1.5, a screen of 1.6 is
// higher, one of 1.55 isn't.
bool DeviceStatus::aspectRationHigherThan(AspectRatioSupport aspectRatio) const {
    return aspectRatio != AspectRatioSupport::Unsupported &&
           ratios[int(aspectRatio)] < aspectRatioFloat() - aspectEps;
}

void DeviceStatus::lockRotation() {
    using enum engine::Orientation;
    isRotationLock_ = true;
    if (mode_ == DeviceStatusBlockMode::Portrait)
        Screen::allow({Portrait, UpsideDown});
    else
        Screen::allow({LandscapeLeft, LandscapeRight});
}

void DeviceStatus::unlockRotation() {
    using enum engine::Orientation;
    // What init has forbidden stays so until init runs again.
    if (isRotationForbidden_) return;
    isRotationLock_ = false;
    Screen::allow({Portrait, UpsideDown, LandscapeLeft, LandscapeRight});
}

}
