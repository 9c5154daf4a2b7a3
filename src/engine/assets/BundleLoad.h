// A bundle that is being opened. Wait for it in a routine, or ask in later frames.
#pragma once

#include "engine/base/Job.h"
#include "engine/base/Ref.h"

namespace engine {

class Bundle;

class BundleLoad {
public:
    bool done() const { return !job_.keepWaiting(); }
    bool keepWaiting() const { return !done(); }
    // Absent until it's done, and when it can't be opened.
    const Ref<Bundle>& result() const { return *bundle_; }

private:
    friend class Bundle;

    std::shared_ptr<Ref<Bundle>> bundle_ = std::make_shared<Ref<Bundle>>();
    Job job_;
};

}
