// What a film that plays tells: core/eventbus/GameEvents.h says how it is heard.
#pragma once

#include "core/game.h"
#include "engine/base/Type.h"

namespace game {

// Sent by play() before the video is prepared, so nothing is seen yet.
struct VideoPlayStart {
    static constexpr const char* eventName = "Video.Play.Start";
    static void describe(Describe<VideoPlayStart>&);
};
// Counted in real time from play(), so preparation and any wait before playing are included.
struct VideoPlayTime { // every five seconds
    static constexpr const char* eventName = "Video.Play.Time";
    static void describe(Describe<VideoPlayTime>&);
};
// Sent when playback starts; a video that fails in preparation ends without it.
struct VideoCameraEnabled {
    static constexpr const char* eventName = "Video.Camera.Enabled";
    static void describe(Describe<VideoCameraEnabled>&);
};
// Follows a skipped or failed video as well.
struct VideoPlayEnd {
    static constexpr const char* eventName = "Video.Play.End";
    static void describe(Describe<VideoPlayEnd>&);
};
// Not sent when the start video is passed over.
struct StartVideoShowStart {
    static constexpr const char* eventName = "StartVideoShowStart";
    static void describe(Describe<StartVideoShowStart>&);
};
struct StartVideoShowFinish {
    static constexpr const char* eventName = "StartVideoShowFinish";
    static void describe(Describe<StartVideoShowFinish>&);
};

}
