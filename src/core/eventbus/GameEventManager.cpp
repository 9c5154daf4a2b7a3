/*
 * Queues raised game events and delivers them from a single routine. notify() appends to queue_
 * and starts deliver() only when none is running; deliver() takes events off one by one, waits for
 * the processors, then tells the observers from the lists in observers_. subscribe() and
 * unsubscribe() replace a list rather than change it, but the old and the new list share the same
 * Subscription objects, so isOver set through one is seen through the other.
 */
#include "core/eventbus/GameEventManager.h"

#include "engine/base/Guard.h"

namespace game {

DESCRIBE(GameEventManager) { d.base<Scriptlet>().implements<IGameEventObservable>(); }

const std::string& GameEventManager::registerGameEvent(const std::string& eventId) {
    known_.insert(eventId);
    return eventId;
}

void GameEventManager::registerEventProcessor(Service<IGameEventProcessor> processor) {
    processors_.push_back(std::move(processor));
}

void GameEventManager::subscribe(const GameEventSubscriber& observer, const std::string& eventId) {
    registerGameEvent(eventId);
    auto& current = observers_[eventId];
    auto changed = std::make_shared<Observers>();
    if (current)
        for (auto& old : *current) {
            // Dropped before the comparison below, so a new observer that got the address of a
            // gone one isn't taken for a duplicate.
            if (old->subscriber.isOver()) continue;
            if (old->subscriber.observer() == observer.observer()) return;
            changed->push_back(old);
        }
    changed->push_back(std::make_shared<Subscription>(observer));
    current = std::move(changed);
}

void GameEventManager::unsubscribe(const IGameEventObserver* observer, const std::string& eventId) {
    auto found = observers_.find(eventId);
    if (found == observers_.end()) return;
    auto changed = std::make_shared<Observers>(*found->second);
    std::erase_if(*changed, [&](auto& old) {
        if (old->subscriber.observer() != observer) return false;
        // The assignment yields true, which removes the entry; the flag stays on the shared
        // object, so a delivery still walking the old list skips it.
        return old->isOver = true;
    });
    found->second = std::move(changed);
}

void GameEventManager::notify(const std::string& eventId, std::shared_ptr<GameEventsArgs> args,
                              bool doNotNotifyMyself) {
    if (!record()->isPresent()) return; // the program ends
    queue_.push_back({eventId, std::move(args), doNotNotifyMyself});
    if (delivery_.isRunning()) return;
    delivery_ = deliver(); // before its start: observers may call this function
    startSteplet(delivery_);
}

Steplet GameEventManager::deliver() {
    while (!queue_.empty()) {
        QueueEventParams event = std::move(queue_.front());
        queue_.pop_front();
        for (size_t i = 0; i < processors_.size(); ++i) { // a processor may add another one
            if (!processors_[i]) continue;
            try {
                Steplet processing = processors_[i]->processEvent(event.eventId, event.args);
                co_yield processing;
            } catch (...) {
                reportException();
            }
        }
        tellObservers(allEvents, event);
        tellObservers(event.eventId, event);
        if (event.args) event.args->markAsSended();
    }
}

void GameEventManager::tellObservers(const std::string& name, const QueueEventParams& event) const {
    auto found = observers_.find(name);
    if (found == observers_.end()) return;
    // This copy keeps the list alive while observers subscribe or unsubscribe. If it holds a and
    // b, and a takes b off while being told, the loop still reaches b but finds isOver set.
    auto observers = found->second;
    const IGameEventObserver* sender =
        event.doNotNotifyMyself && event.args ? event.args->sernder() : nullptr;
    for (auto& subscription : *observers) {
        auto& [subscriber, isOver] = *subscription;
        if (isOver || (sender && subscriber.observer() == sender)) continue;
        guarded([&] { subscriber.onNext(event.eventId, event.args); });
    }
}

}
