/*
 * Takes one video at a time from play() through preparation and an optional wait to
 * startPlaying(). Its natural end, a failure and a skip all meet in end(), which undoes what
 * playing has set up. The flag isVideoPlaying_ covers the whole span, preparation included, and
 * two steplets run beside it: one for the wait and one for the regular time events.
 */
#include "app/video/VideoPlayerController.h"

#include "app/video/Events.h"
#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/settings/GameSettings.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(VideoPlayerController) {
    d.base<Scriptlet>();
    d.field("player", &VideoPlayerController::player);
    d.field("videoCamera", &VideoPlayerController::videoCamera);
    d.field("skipButton", &VideoPlayerController::skipButton);
}

void VideoPlayerController::onCreate() {
    ComponentProvider::registerComponent<VideoPlayerController>(this);
    videoCamera->setEnabled(false);
    player->prepared.add({this, &VideoPlayerController::onPrepared});
    player->ended.add({this, &VideoPlayerController::end});
    player->failed.add({this, [this](const std::string& reason) {
                            DebugConsole::log(reason, LogType::Error);
                            end();
                        }});
}

void VideoPlayerController::play(const std::string& path, std::shared_ptr<IAwaitable> waitBeforePlay) {
    if (isVideoPlaying_) end();
    notify(VideoPlayStart{});
    telling_ = startSteplet(tellTime());
    waitBeforePlay_ = std::move(waitBeforePlay);
    // Set before prepare(), because end() ignores a failure that comes while the flag is off.
    isVideoPlaying_ = true;
    player->path = path;
    player->prepare();
}

Steplet VideoPlayerController::tellTime() const {
    // Has no end of its own; end() stops it.
    for (;;) {
        co_yield RealSeconds{5};
        notify(VideoPlayTime{});
    }
}

void VideoPlayerController::onPrepared() {
    if (waitBeforePlay_)
        waiting_ = startSteplet(waitAndPlay());
    else
        startPlaying();
}

Steplet VideoPlayerController::waitAndPlay() {
    co_yield nullptr;
    co_yield waitBeforePlay_->execute();
    startPlaying();
}

void VideoPlayerController::startPlaying() {
    auto settings = D::i<GameSettings>();
    // The video's own sound follows the music setting; without settings it is heard.
    player->mute = settings && !settings->music();
    // Held under this object as the key, which end() must pass again to release it.
    AudioManager::instance()->musicController().muteTemporary(this);
    videoCamera->setEnabled(true);
    player->play();
    notify(VideoCameraEnabled{});
    if (auto button = presentSkipButton()) {
        button->onClicked.add({this, &VideoPlayerController::skipVideo});
        button->show();
    }
}

Ref<SkipVideoButton> VideoPlayerController::presentSkipButton() const {
    auto ofScene = S::di<SkipVideoButton>();
    // The scene's own button goes first; the field is the fallback, and may be empty.
    return ofScene ? ofScene : skipButton;
}

void VideoPlayerController::finish() {
    if (isVideoPlaying_) end();
}

void VideoPlayerController::end() {
    // Whoever comes first clears the flag; later calls return here, so the music is released and
    // the end is told once for each play().
    if (!std::exchange(isVideoPlaying_, false)) return;
    stopSteplet(telling_);
    // Otherwise a video finished during its wait would still start afterwards.
    stopSteplet(waiting_);
    notify(VideoPlayEnd{});
    videoCamera->setEnabled(false);
    player->stop();
    AudioManager::instance()->musicController().unmuteTemporary(this);
    if (auto button = presentSkipButton()) {
        button->hide();
        button->onClicked.remove({this, &VideoPlayerController::skipVideo});
    }
    // Raised last, when everything is put back, so a listener can call play() again right away.
    playbackFinished.raise();
}

}
