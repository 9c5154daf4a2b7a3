// How far a clip or a state has got, through all its rounds, and which events lie on the way.
#pragma once

#include "engine/motion/Clip.h"

namespace engine {

class Playhead {
public:
    Playhead() = default;
    Playhead(double time, double clock) : time_(time), seen_(time - tolerance), began_(clock) {}

    double time() const { return time_; }
    bool hasReached(double time) const { return time_ + tolerance >= time; }

    // By the time that has gone since the last frame, but at most since the beginning.
    void advance(double clock, double delta, double speed) {
        time_ += std::clamp(clock - began_, 0.0, delta) * speed;
    }
    void begin(double clock) { began_ = clock; }
    void stretch(double factor) {
        time_ *= factor;
        seen_ *= factor;
    }

    struct Source {
        const std::vector<ClipEvent>& events;
        double stretch;
    };
    // The events since the last call, in their order. `length` is that of a round; no loop: there is only one.
    std::vector<ClipEvent> takeEvents(std::initializer_list<Source> sources, double length, bool loop);

private:
    static constexpr double tolerance = 1e-9; // sums of frame times miss a moment by the last digits

    double time_ = 0;
    double seen_ = 0;
    double began_ = 0;
};

}
