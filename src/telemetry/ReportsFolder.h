// Where this run writes what would go to the collector of events, see --reports; empty: it goes there.
#pragma once

#include "core/game.h"

#include <filesystem>

namespace game {

class ReportsFolder {
public:
    static inline std::string path;
    // A batch of events a line, in the form in which it is sent; as the server keeps them, see scripts/reported.
    static std::filesystem::path fileOf(const std::string& deviceId) {
        return std::filesystem::path(path) / "events" / (deviceId + ".txt");
    }
};

}
