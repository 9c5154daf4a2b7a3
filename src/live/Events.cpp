#include "live/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(SinglePlayerEventStarted) {
    d.field("eventName", &SinglePlayerEventStarted::name);
    d.field("startDateTime", &SinglePlayerEventStarted::startDateTime);
    d.field("stopDateTime", &SinglePlayerEventStarted::stopDateTime);
}
DESCRIBE(SinglePlayerEventStopped) {
    d.field("eventName", &SinglePlayerEventStopped::name);
    d.field("stopDateTime", &SinglePlayerEventStopped::stopDateTime);
}

DESCRIBE(StreakStage) {
    d.field("eventName", &StreakStage::name);
    d.field("new_stage", &StreakStage::newStage);
}

}
