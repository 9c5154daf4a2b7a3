#include "telemetry/analytics/UserLifeTimeActivityObserver.h"

#include "core/eventbus/DesignEventArgs.h"
#include "core/eventbus/GameEventManager.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(UserLifeTimeActivityObserver) {
    d.base<Scriptlet>();
    d.field("intervalMinutes", &UserLifeTimeActivityObserver::intervalMinutes);
}

void UserLifeTimeActivityObserver::onStart() { startSteplet(run()); }

Steplet UserLifeTimeActivityObserver::run() {
    for (co_yield nullptr;; co_yield RealSeconds{intervalMinutes * 60.0}) sendEvent();
}

void UserLifeTimeActivityObserver::sendEvent() const {
    const std::string id = "sessionTracking";
    D::i<GameEventManager>()->notify(
        id, std::make_shared<DesignEventArgs>(id, "Timing", Text::toText(intervalMinutes)));
}

}
