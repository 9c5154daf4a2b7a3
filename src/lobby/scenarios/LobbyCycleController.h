// Knows whether the lobby is quiet, and for how long: it has opened, nobody talks or holds it, no popup is open, no lesson runs
// and nothing has to be watched.
#pragma once

#include "core/ports/ILobbyCycleController.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class LobbyCycleController : public Scriptlet, public virtual ILobbyCycleController {
public:
    float idleTime() const override { return idleTime_; }
    bool isSomethingHappening() const override;
    void confirmActivityForFrames(int frames) override { confirmed_ = std::max(confirmed_, frames); }
    [[nodiscard]] Lock hold() override { return holds_.lock(); }

    void onCreate() override;
    void onFrame() override;
    static void describe(Describe<LobbyCycleController>&);

private:
    float idleTime_ = 0;
    int confirmed_ = 0; // frames
    Lockable holds_;
};

}
