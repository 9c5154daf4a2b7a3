/*
 * Gives the fields of the start's events the names they are described by; PreloaderEntered adds
 * its own to those of PreloaderEvent.
 */
#include "app/startup/Events.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(LoadingTimeEvent) { d.field("TotalTime", &LoadingTimeEvent::totalTime); }

DESCRIBE(PreloaderEvent) {
    d.field("Category", &PreloaderEvent::category);
    d.field("sceneName", &PreloaderEvent::sceneName);
    d.field("Result", &PreloaderEvent::result);
}
DESCRIBE(PreloaderEntered) {
    d.base<PreloaderEvent>();
    d.field("BenchParrots", &PreloaderEntered::benchParrots);
}

}
