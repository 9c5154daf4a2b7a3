// Waits for a game event. When one comes that carries what is required, tryStart() decides whether the time has come.
#pragma once

#include "core/eventbus/GameEventsArgs.h"
#include "dialogue/database/Condition.h"
#include "dialogue/database/RequiredEventDataNode.h"

namespace game {

class NotScriptletTrigger {
public:
    virtual ~NotScriptletTrigger() = default;

    Condition condition;
    RequiredEventDataNode trackingEvent;

    bool fired() const { return fired_; }
    void rearm() { fired_ = false; } // it may fire again

    virtual void tryStart() {}
    virtual void fire() { fired_ = true; }
    virtual void processEvent(const GameEventsArgs& gameEventArgs);

protected:
    bool tryingToStart_ = false, fired_ = false;
};

}
