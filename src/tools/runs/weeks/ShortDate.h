// A day as the lines of the machine's weeks begin with it: "Thu 24 Dec".
#pragma once

#include "core/util/DateTime.h"

namespace game {

class ShortDate {
public:
    static std::string of(DateTime time);
};

}
