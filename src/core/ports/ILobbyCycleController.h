// Whether something is going on in the lobby, so that whatever comes unasked has to wait. S::di finds it; a scene without one
// is no lobby.
#pragma once

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Lock.h"

namespace game {

class ILobbyCycleController {
public:
    virtual ~ILobbyCycleController() = default;

    virtual float idleTime() const = 0; // seconds since something happened
    virtual bool isSomethingHappening() const = 0;
    virtual void confirmActivityForFrames(int frames) = 0; // for so long it counts as busy, whatever else is

    // As long as the token lives something happens: a look is chosen, a thing is moved, the settings are open.
    [[nodiscard]] virtual Lock hold() = 0;
    [[nodiscard]] static Lock holdLobby() { // without a lobby there is nothing to hold
        auto lobby = S::di<ILobbyCycleController>();
        return lobby ? lobby->hold() : Lock();
    }

    Event<> smthHappened; // in each busy frame
};

}
