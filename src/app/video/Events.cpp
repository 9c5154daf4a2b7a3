/*
 * The descriptions are empty because these events carry nothing but their names.
 */
#include "app/video/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(VideoPlayStart) {}
DESCRIBE(VideoPlayTime) {}
DESCRIBE(VideoCameraEnabled) {}
DESCRIBE(VideoPlayEnd) {}
DESCRIBE(StartVideoShowStart) {}
DESCRIBE(StartVideoShowFinish) {}

}
