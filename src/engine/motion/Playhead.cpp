/*
 * Finds the events between the last call and now, and moves that mark on even if there are none,
 * so that the next call starts where this one ended.
 */
#include "engine/motion/Playhead.h"

namespace engine {

std::vector<ClipEvent> Playhead::takeEvents(std::initializer_list<Source> sources, double length, bool loop) {
    double from = std::exchange(seen_, time_ + tolerance);
    std::vector<ClipEvent> passed;
    if (std::all_of(sources.begin(), sources.end(), [](auto& source) { return source.events.empty(); }))
        return passed;
    bool hasRounds = loop && length > 0;
    double round = hasRounds ? std::floor(std::max(from, 0.0) / length) : 0;
    for (; round * length <= seen_; ++round) {
        size_t first = passed.size();
        for (auto& [events, stretch] : sources)
            for (const ClipEvent& event : events) {
                // Counted through all rounds: in round 3 of a clip of length 2, an event at 0.5
                // lies at 6.5.
                double at = round * length + std::min(event.time * stretch, length);
                if (at <= from || at > seen_) continue;
                passed.push_back(event);
                passed.back().time = at;
            }
        std::stable_sort(passed.begin() + long(first), passed.end(), ClipEvent::isEarlier);
        if (!hasRounds) break;
    }
    return passed;
}

}
