// The game event bus as observers and raisers see it; GameEventManager says how it works.
#pragma once

#include "core/eventbus/GameEventsArgs.h"
#include "engine/base/Action.h"

namespace game {

// An observer and how to call it as long as it is there. Made from a pointer to the observer.
class GameEventSubscriber {
public:
    template<std::derived_from<IGameEventObserver> T> GameEventSubscriber(T* observer)
        : observer_(observer), onNext_(observer, &IGameEventObserver::onNext) {}

    const IGameEventObserver* observer() const { return observer_; }
    void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) const {
        onNext_(eventId, args);
    }
    bool isOver() const { return onNext_.isOver(); }

private:
    const IGameEventObserver* observer_;
    Action<std::string, std::shared_ptr<GameEventsArgs>> onNext_;
};

class IGameEventObservable {
public:
    virtual ~IGameEventObservable() = default;
    virtual void subscribe(const GameEventSubscriber& observer, const std::string& eventId) = 0;
    virtual void unsubscribe(const IGameEventObserver* observer, const std::string& eventId) = 0;
    virtual void notify(const std::string& eventId, std::shared_ptr<GameEventsArgs> args = {},
                        bool doNotNotifyMyself = false) = 0;
};

}
