#pragma once

#include "core/game.h"

namespace game {

// Where this run writes what would go to the collector of events, see --reports; empty: it goes there.
class ReportsFolder {
public:
    static inline std::string path;
};

}
