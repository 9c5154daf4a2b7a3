// Counts down to the next state of an offer.
#pragma once

#include "core/steplets/NotScriptletTimer.h"

namespace game {

class OfferTimer : public NotScriptletTimer {
public:
    static std::string format(double seconds); // "2d", "23h 5m" or "4m 10s"
    std::string getDefaultFormattedString() const { return format(timeToStop()); }
};

}
