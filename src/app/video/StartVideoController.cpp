/*
 * Plays the build's start video through VideoPlayerController and remembers that it was shown. A
 * steplet does the work, while isPlaying_ tells those who wait when it is over. It gives up
 * quietly without a video, without a player, or for a known player unless forced.
 */
#include "app/video/StartVideoController.h"

#include "app/video/Events.h"
#include "app/video/VideoPlayerController.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(StartVideoController) { d.base<Scriptlet>(); }

void StartVideoController::onCreate() { ComponentProvider::registerComponent<StartVideoController>(this); }

void StartVideoController::start(bool isForced) {
    // Set before the steplet starts, so isPlaying() holds at once; a second start is ignored, even
    // a forced one.
    if (std::exchange(isPlaying_, true)) return;
    startSteplet(show(isForced));
}

Steplet StartVideoController::show(bool isForced) {
    co_yield nullptr;
    auto levels = RuxaLevelManager::instance();
    auto next = levels ? levels->getLastAvailableLevel() : nullptr;
    // A last available level numbered above 0 also marks a known player, even if the flag was
    // never saved.
    bool isKnown = Prefs::getInt(prefsKey, 0) || (next && next->calcLvlNumber() > 0);
    std::string video = CustomBuildSettings::instance()->startVideo;
    auto controller = D::i<VideoPlayerController>();
    if (video.empty() || !controller || (isKnown && !isForced)) {
        isPlaying_ = false;
        co_return;
    }
    notify(StartVideoShowStart{});
    DebugConsole::log("Playing start video: " + video);
    controller->play(Device::shippedFolder() / video);
    while (controller && controller->isVideoPlaying()) co_yield nullptr;
    DebugConsole::log("Playing start video finished");
    notify(StartVideoShowFinish{});
    // Saved only after playback, so a run that is closed halfway doesn't count as shown.
    Prefs::setInt(prefsKey, 1);
    Prefs::save();
    isPlaying_ = false;
}

}
