// What a level does for an event: a component in the level's scene that hears game events while its event runs, and no
// longer.
//
//   class KitesInLevel : public BaseSinglePlayerInGameController<KitesEvent> {
//       void onActivateEvent() override { listen<LevelWon>({this, &KitesInLevel::onWon}); }
//   };
#pragma once

#include "core/eventbus/GameEvents.h"
#include "core/util/IInjectableOf.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"

namespace game {

template<std::derived_from<BaseSinglePlayerEvent> T>
class BaseSinglePlayerInGameController : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    void inject(Ref<BaseSinglePlayerEvent> event) override {
        forgetEvent();
        eventController_ = event.template as<T>();
        if (!eventController_) return;
        onInit();
        eventController_->onActivate.add({this, &BaseSinglePlayerInGameController::onActivate});
        eventController_->onDeactivate.add({this, &BaseSinglePlayerInGameController::onDeactivate});
        eventController_->somethingChangedEvent.add(
            {this, &BaseSinglePlayerInGameController::onSomethingChanged});
        if (eventController_->isActive()) onActivate(event);
    }

    const Ref<T>& eventController() const { return eventController_; }
    void onDestroy() override { forgetEvent(); }

protected:
    virtual void onInit() {}
    virtual void onActivateEvent() = 0; // the place for listen()
    virtual void onDeactivateEvent() {} // nothing is heard any more

    // Until the event is over. The first handler of a game event counts.
    template<GameEvent E> void listen(Action<E> handler) {
        auto events = D::i<GameEventManager>();
        if (!events ||
            !handlers_.emplace(E::eventName, [events, handler] { events->template unsubscribe<E>(handler); })
                 .second)
            return;
        events->template subscribe<E>(handler);
    }

private:
    void onActivate(Ref<BaseSinglePlayerEvent> event) {
        if (event->isFinished()) return;
        node()->setActive(true);
        onActivateEvent();
    }
    void onDeactivate(Ref<BaseSinglePlayerEvent>) {
        for (auto& [name, forget] : std::exchange(handlers_, {})) forget();
        onDeactivateEvent();
    }
    void onSomethingChanged() {
        if (eventController_->isFinished()) onDeactivate(eventController_);
    }
    void forgetEvent() {
        for (auto& [name, forget] : std::exchange(handlers_, {})) forget();
        if (!eventController_) return;
        eventController_->onActivate.remove({this, &BaseSinglePlayerInGameController::onActivate});
        eventController_->onDeactivate.remove({this, &BaseSinglePlayerInGameController::onDeactivate});
        eventController_->somethingChangedEvent.remove(
            {this, &BaseSinglePlayerInGameController::onSomethingChanged});
    }

    Ref<T> eventController_;
    std::map<std::string, std::function<void()>> handlers_;
};

}
