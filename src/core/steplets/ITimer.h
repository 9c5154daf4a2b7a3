#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

// A count-down in seconds. A new BeginCount stops the running one first.
class ITimer {
public:
    virtual ~ITimer() = default;
    virtual Event<ITimer*>& TimeOutEvent() = 0;
    virtual double StartTime() const = 0;
    virtual double TimeToStop() const = 0; // what is left; 0 when it isn't active
    virtual bool IsActive() const = 0;
    virtual double Duration() const = 0;
    virtual void BeginCount(double duration) = 0;
    virtual void EndCount() = 0;            // without its time-out
    virtual void EndCountWithTimeout() = 0; // with it
};

}
