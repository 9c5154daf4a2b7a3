// Handlers by key: each event goes to those of its key, in the order in which they were added.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

template<class T, class Y> class StrategyEventHandler {
public:
    using EventHandlerDelegate = Action<T>;

    void addEventHandler(const Y& eventId, EventHandlerDelegate eventHandler) {
        handlers_[eventId].add(std::move(eventHandler));
    }
    void deleteEventHandler(const Y& eventId, const EventHandlerDelegate& eventHandler) {
        if (auto found = handlers_.find(eventId); found != handlers_.end())
            found->second.remove(eventHandler);
    }
    void deleteAllEventHandlers(const Y& eventId) { handlers_.erase(eventId); }
    void clear() { handlers_.clear(); }

    void processEvent(const Y& eventId, const T& eventArgs) const {
        if (auto found = handlers_.find(eventId); found != handlers_.end()) found->second.raise(eventArgs);
    }

private:
    std::map<Y, Event<T>> handlers_;
};

}
