// Shows new players the video that the build names, once. Whoever starts it waits until it no longer plays.
#pragma once

#include "core/game.h"
#include "engine/base/Steplet.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class StartVideoController : public Scriptlet {
public:
    static constexpr const char* prefsKey = "START_VIDEO_SHOWN";

    void showVideo() { start(false); }
    void showVideoForced() { start(true); } // to whoever has seen it, too
    bool isPlaying() const { return isPlaying_; }

    void onCreate() override;
    static void describe(Describe<StartVideoController>&);

private:
    void start(bool isForced);
    Steplet show(bool isForced);

    bool isPlaying_ = false;
};

}
