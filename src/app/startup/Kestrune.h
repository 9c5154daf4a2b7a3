// The publisher's kit. A build that has it brings its object, which tells here that it is ready.
#pragma once

#include "engine/base/Event.h"

namespace game {

class Kestrune {
public:
    static inline Event<> onInitialized;
};

}
