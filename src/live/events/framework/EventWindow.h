// From when to when an event runs, in local time.
#pragma once

#include "core/util/DateTime.h"

namespace game {

struct EventWindow {
    DateTime start, end;
    bool contains(DateTime now) const { return start <= now && now < end; }
    bool operator==(const EventWindow&) const = default;
};

}
