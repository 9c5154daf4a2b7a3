// A count-down in seconds. A new beginCount stops the running one first.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class ITimer {
public:
    virtual ~ITimer() = default;
    virtual Event<ITimer*>& timeOutEvent() = 0;
    virtual double startTime() const = 0;
    virtual double timeToStop() const = 0; // what is left; 0 when it isn't active
    virtual bool isActive() const = 0;
    virtual double duration() const = 0;
    virtual void beginCount(double duration) = 0;
    virtual void endCount() = 0;            // without its time-out
    virtual void endCountWithTimeout() = 0; // with it
};

}
