// An observer of game events that hands each to the handlers of its name. Make it with std::make_shared.
#pragma once

#include "core/eventbus/IGameEventObservable.h"
#include "core/spare/StrategyEventHandler.h"

namespace game {

class ObserverEventHandler : public StrategyEventHandler<std::shared_ptr<GameEventsArgs>, std::string>,
                             public virtual IGameEventObserver,
                             public std::enable_shared_from_this<ObserverEventHandler> {
public:
    // Subscribes to the event, too.
    void addEventHandler(const std::string& eventID, IGameEventObservable& observerbleObject,
                         EventHandlerDelegate callbackMethod) {
        observerbleObject.subscribe(this, eventID);
        StrategyEventHandler::addEventHandler(eventID, std::move(callbackMethod));
    }
    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override {
        processEvent(eventId, args);
    }
};

}
