/*
 * Answers questions about the screen's size and shape and decides which ways it may turn. Init
 * takes the mode, locks rotation where the screen is too small for it, and passes the screen's
 * events on to its own listeners. The locks depend on the mode, so Init belongs before them.
 */
#include "core/util/DeviceStatus.h"

#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "engine/base/Text.h"

namespace game {

namespace {

constexpr float aspectEps = 0.08f;
constexpr float ratios[] = {1.5f, 1.777f, 1.6f}; // by AspectRatioSupport

}

DESCRIBE(DeviceStatus) { d.base<Scriptlet>(); }

void DeviceStatus::Init(DeviceStatusBlockMode blockMode, float minSizeToAllow, bool logToast) {
    mode_ = blockMode;
    isRotationLock_ = isRotationForbidden_ = false;
    std::string message = Text::format("Screen size {0}x{1}: {2:0.0} inches.", Resolution().x, Resolution().y,
                                       ScreenSizeInInches());
    DebugConsole::Log(message);
    if (logToast) Toast::Log(message, Toast::LogLevel::Debug, 8);

    // A screen of exactly the minimum size counts as small. With a minimum of 0, Landscape mode
    // locks every screen, while Portrait mode locks none that has a size.
    bool isSmall = minSizeToAllow >= ScreenSizeInInches();
    if ((mode_ == DeviceStatusBlockMode::Landscape && (minSizeToAllow == 0 || isSmall)) ||
        (mode_ == DeviceStatusBlockMode::Portrait && isSmall)) {
        isRotationForbidden_ = true;
        LockRotation();
    }
    Screen::resized.add({this, [this] { OnResolutionChange.raise(Resolution()); }});
    Screen::turned.add({this, [this] { OnOrientationChange.raise(Orientation()); }});
}

// The diagonal in pixels by the pixels per inch: 1920x1080 at 440 dpi is about 5 inches.
float DeviceStatus::ScreenSizeInInches() const { return Resolution().length() / Screen::dpi(); }
float DeviceStatus::AspectRatioFloat() const { return Resolution().x / Resolution().y; }

DeviceStatus::AspectRatioSupport DeviceStatus::AspectRatio() const {
    float ratio = AspectRatioFloat();
    for (int i = 0; i < 3; ++i)
        if (std::abs(ratio - ratios[i]) < aspectEps) return AspectRatioSupport(i);
    return AspectRatioSupport::Unsupported;
}

bool DeviceStatus::AspectRationHigherThan(AspectRatioSupport aspectRatio) const {
    // Unsupported has no entry in ratios, so it is ruled out before the lookup.
    return aspectRatio != AspectRatioSupport::Unsupported &&
           ratios[int(aspectRatio)] < AspectRatioFloat() - aspectEps;
}

void DeviceStatus::LockRotation() {
    using enum engine::Orientation;
    isRotationLock_ = true;
    if (mode_ == DeviceStatusBlockMode::Portrait)
        Screen::allow({Portrait, UpsideDown});
    else
        Screen::allow({LandscapeLeft, LandscapeRight});
}

void DeviceStatus::UnlockRotation() {
    using enum engine::Orientation;
    // A ban set by Init outlasts this call.
    if (isRotationForbidden_) return;
    isRotationLock_ = false;
    Screen::allow({Portrait, UpsideDown, LandscapeLeft, LandscapeRight});
}

}
