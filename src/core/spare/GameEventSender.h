// Raises a game event and lets a routine wait until all observers were told:
//
//   GameEventSender sender(bus);
//   co_yield sender.send("LoseScenario.lose", args);
//
// To raise another event with the same sender, call reset() first.
#pragma once

#include "core/eventbus/IGameEventObservable.h"
#include "core/registry/Service.h"

namespace game {

class GameEventSender {
public:
    explicit GameEventSender(Service<IGameEventObservable> eventManager);
    GameEventSender(Service<IGameEventObservable> eventManager, std::string name,
                    std::shared_ptr<GameEventsArgs> args);

    GameEventSender& send(std::string name, std::shared_ptr<GameEventsArgs> args);
    bool keepWaiting(); // the first question raises the event
    void reset() { isStarted_ = false; }

private:
    Service<IGameEventObservable> eventManager_;
    std::string name_;
    std::shared_ptr<GameEventsArgs> args_;
    bool isStarted_ = false;
};

}
