// Shows a video over everything, with a button to skip it, and says when it is over: at its end, skipped or because it
// can't be played. Music and video don't play together.
#pragma once

#include "app/video/SkipVideoButton.h"
#include "core/game.h"
#include "core/util/IAwaitable.h"
#include "engine/draw/Camera.h"
#include "engine/draw/VideoPlayer.h"

namespace game {

class VideoPlayerController : public Scriptlet {
public:
    Ref<VideoPlayer> player;
    Ref<Camera> videoCamera;         // on while a video plays
    Ref<SkipVideoButton> skipButton; // for scenes without one of their own

    // Once the video is ready it waits for `waitBeforePlay`. One that still plays ends first.
    void play(const std::string& path, std::shared_ptr<IAwaitable> waitBeforePlay = {});
    void skipVideo() { finish(); }
    void finish();
    bool isVideoPlaying() const { return isVideoPlaying_; }
    Event<> playbackFinished;

    void onCreate() override;
    static void describe(Describe<VideoPlayerController>&);

private:
    void onPrepared();
    Steplet waitAndPlay();
    void startPlaying();
    Steplet tellTime() const;
    void end();
    Ref<SkipVideoButton> presentSkipButton() const;

    std::shared_ptr<IAwaitable> waitBeforePlay_;
    Steplet waiting_, telling_;
    bool isVideoPlaying_ = false;
};

}
