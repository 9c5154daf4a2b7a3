// The player has armed this boost, and not a moment ago for the last time.
#pragma once

#include "level/boosts/Boost.h"
#include "level/bubbles/BlobController.h"

namespace game {

class BoostBlobController : public BlobController {
public:
    Ref<Boost> boost;
    double delay = 3; // seconds of real time between two bubbles

    void registerSession(const Ref<AbstractInGameCycleController>& session) override;
    static void describe(Describe<BoostBlobController>&);

private:
    void onActivate(const Ref<Boost>& boost);
    double lastTime_ = -std::numeric_limits<double>::infinity(); // real time
};

}
