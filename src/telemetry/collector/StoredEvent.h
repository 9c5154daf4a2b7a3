// An event as it is kept and sent. Its line has four fields with the character 1 between them.
#pragma once

#include "telemetry/collector/TrackedEvent.h"

namespace game {

struct StoredEvent {
    int id = 0; // in the order of storing
    std::string name, datetime, argsJson;

    StoredEvent() = default;
    StoredEvent(int id, const TrackedEvent& event);

    static std::optional<StoredEvent> load(std::string_view line); // nothing when it is damaged
    std::string save() const;                                      // without the line's end
    bool validate() const;                                         // whether the arguments can be read
};

}
