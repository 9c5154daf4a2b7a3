// The bus of named game events, such as "LoseScenario.lose". D::i<GameEventManager>() gives it.
//
// Events are delivered one at a time, in the order in which they were raised: first to all processors, then to the
// observers of every event ("*"), then to those of its name. One that is raised on an idle bus is delivered inside
// notify(), unless a processor waits; one that is raised during a delivery comes after the current one.
//
// A subscription ends with its observer, as that of any Event does. Observers may subscribe and unsubscribe at any
// time, also while they are told. What a processor or observer throws is logged, and the others are still called.
// Main thread only.
#pragma once

#include "core/eventbus/IGameEventObservable.h"
#include "core/eventbus/IGameEventProcessor.h"
#include "core/registry/Service.h"
#include "engine/base/Event.h"
#include "engine/base/Type.h"
#include "engine/scene/Scriptlet.h"

namespace game {

template<class E>
concept GameEvent = std::convertible_to<decltype(E::eventName), std::string>;

class GameEventManager : public Scriptlet, public virtual IGameEventObservable {
public:
    static constexpr const char* allEvents = "*";

    void subscribe(const GameEventSubscriber& observer, const std::string& eventId) override;
    void unsubscribe(const IGameEventObserver* observer, const std::string& eventId) override;
    void notify(const std::string& eventId, std::shared_ptr<GameEventsArgs> args = {},
                bool doNotNotifyMyself = false) override;

    // Typed ones; GameEvents.h has the short form. An equal handler can take itself off.
    template<GameEvent E> void notify(const E& event) {
        notify(E::eventName, GameEventsArgs::of(Type::of<E>(), &event));
    }
    template<GameEvent E> void subscribe(Action<E> handler) { handlers<E>().add(std::move(handler)); }
    template<GameEvent E> void unsubscribe(const Action<E>& handler) { handlers<E>().remove(handler); }

    // For good. One that is registered twice runs twice.
    void registerEventProcessor(Service<IGameEventProcessor> processor);

    // Declares a name and returns it. Subscribing declares it, too; raising doesn't.
    const std::string& registerGameEvent(const std::string& eventId);
    bool getEventByName(const std::string& eventId) const { return known_.contains(eventId); }

    static void describe(Describe<GameEventManager>& d);

private:
    struct QueueEventParams {
        std::string eventId;
        std::shared_ptr<GameEventsArgs> args;
        bool doNotNotifyMyself;
    };
    struct Subscription {
        GameEventSubscriber subscriber;
        bool isOver = false;
    };
    using Observers = std::vector<std::shared_ptr<Subscription>>;

    template<class E> struct TypedObserver final : IGameEventObserver {
        Event<E> handlers;
        void onNext(const std::string& eventId, const std::shared_ptr<GameEventsArgs>& args) override {
            if (handlers.isEmpty()) return;
            E event;
            (args ? *args : GameEventsArgs()).read(eventId, Type::of<E>(), &event);
            handlers.raise(event);
        }
    };
    template<class E> Event<E>& handlers() {
        auto& observer = typed_[&typeid(E)];
        if (!observer) {
            observer = std::make_unique<TypedObserver<E>>();
            subscribe(observer.get(), E::eventName);
        }
        return static_cast<TypedObserver<E>&>(*observer).handlers;
    }

    Steplet deliver();
    void tellObservers(const std::string& name, const QueueEventParams& event) const;

    // A change makes a new list, so a delivery can go on over the old one.
    std::unordered_map<std::string, std::shared_ptr<const Observers>> observers_;
    std::map<const std::type_info*, std::unique_ptr<IGameEventObserver>> typed_;
    std::unordered_set<std::string> known_;
    std::vector<Service<IGameEventProcessor>> processors_;
    std::deque<QueueEventParams> queue_;
    Steplet delivery_;
};

}
