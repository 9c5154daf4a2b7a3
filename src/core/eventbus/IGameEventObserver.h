// Is told of the game events that it subscribed to.
#pragma once

#include "core/game.h"

namespace game {

class GameEventsArgs;

class IGameEventObserver {
public:
    virtual ~IGameEventObserver() = default;
    // `args` may be null.
    virtual void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) = 0;
};

}
