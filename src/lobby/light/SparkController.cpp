/*
 * From enabling on, waits a random number of seconds and plays a random clip, over and over.
 */
#include "lobby/light/SparkController.h"

#include "lobby/light/Attention.h"

namespace game {

DESCRIBE(SparkController) {
    d.base<Scriptlet>();
    d.field("minSeconds", &SparkController::minSeconds);
    d.field("maxSeconds", &SparkController::maxSeconds);
    d.field("sparkAnimations", &SparkController::sparkAnimations);
    d.field("sparkAnimator", &SparkController::sparkAnimator);
}

Steplet SparkController::sparkle() {
    co_yield nullptr;
    while (!sparkAnimations.empty() && sparkAnimator) {
        co_yield Seconds{double(chance_.range(minSeconds, maxSeconds))};
        // The upper end is left out, so the size itself is never drawn as an index.
        auto& clip = sparkAnimations[chance_.range(0, int(sparkAnimations.size()))];
        // A clip that falls into a talk or popup is dropped, not played later.
        if (!Attention::isTaken()) sparkAnimator->play(clip->name, 0);
    }
}

}
