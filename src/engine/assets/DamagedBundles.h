// Tells of bundles on the device that have taken harm.
#pragma once

#include "engine/base/Event.h"

namespace engine {

class DamagedBundles {
public:
    // The name of an open bundle, for each asset that can't be read as packed.
    static inline Event<std::string> found;
};

}
