// Raises a game event and lets a routine wait until all observers were told:
//
//   GameEventSender sender(bus);
//   co_yield sender.Send("LoseScenario.lose", args);
//
// To raise another event with the same sender, call Reset() first.
#pragma once

#include "core/eventbus/IGameEventObserverble.h"
#include "core/registry/Service.h"

namespace game {

class GameEventSender {
public:
    explicit GameEventSender(Service<IGameEventObserverble> eventManager);
    GameEventSender(Service<IGameEventObserverble> eventManager, std::string name,
                    std::shared_ptr<GameEventsArgs> args);

    GameEventSender& Send(std::string name, std::shared_ptr<GameEventsArgs> args);
    bool keepWaiting(); // the first question raises the event
    void Reset() { isStarted_ = false; }

private:
    Service<IGameEventObserverble> eventManager_;
    std::string name_;
    std::shared_ptr<GameEventsArgs> args_;
    bool isStarted_ = false;
};

}
