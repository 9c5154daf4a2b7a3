#include "live/events/framework/EventRewards.h"

#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/framework/SinglePlayerEventWithSubTargets.h"

namespace game {

DESCRIBE(EventRewards) { d.implements<IStartService>().creates<IStartService>(); }

void EventRewards::make() { ComponentProvider::registerComponent<IEventRewards>(shared_from_this()); }

bool EventRewards::isAnyDue() const {
    auto manager = D::i<SinglePlayerEventManager>();
    return manager && std::ranges::any_of(manager->events(), [](auto& event) {
               auto marks = event.template as<SinglePlayerEventWithSubTargets>();
               return marks && marks->isActive() && marks->isRewardOnIsland();
           });
}

}
