// Whether the lobby is quiet. S::di finds it; a scene without one is no lobby.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class ILobbyCycleController {
public:
    virtual ~ILobbyCycleController() = default;

    virtual float idleTime() const = 0; // seconds since something happened
    virtual bool isSomethingHappening() const = 0;
    virtual void confirmActivityForFrames(int frames) = 0; // for so long it counts as busy, whatever else is

    Event<> smthHappened; // in each busy frame
};

}
