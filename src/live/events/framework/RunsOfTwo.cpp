#include "data/sync/ProgressKnowledge.h"
#include "live/events/framework/SharedRuns.h"

namespace game {

namespace {

// Two devices have changed the run of an event.
class RunsOfTwo : public ProgressKnowledge {
public:
    std::optional<std::string> joinTexts(const std::string& pref, const std::string& later,
                                         const std::string& earlier) const override {
        return pref.ends_with("Progress") ? SharedRuns::join(later, earlier) : std::nullopt;
    }
    static void describe(Describe<RunsOfTwo>&);
};
DESCRIBE(RunsOfTwo) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }

}

}
