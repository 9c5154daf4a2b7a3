/*
 * Keeps whether a boost is armed and raises an event at each change, so that BoostSwitcher can
 * follow it. Derived boosts hook in through onActivate(), act() and onDeactivate(), and report
 * their use by onUsing().
 */
#include "level/boosts/Boost.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"

namespace game {

DESCRIBE(Boost) {
    d.base<Scriptlet>();
    d.field("skillModelName", &Boost::skillModelName).tag("names", "resources");
    d.field("isPreInGameBoost", &Boost::isPreInGameBoost);
    d.field("isAutoActivatedBoost", &Boost::isAutoActivatedBoost);
}

Ref<BaseInGameCycleController> Boost::session() { return S::di<BaseInGameCycleController>(); }

std::shared_ptr<ResourceModel> Boost::skill() const {
    auto resources = skillModelName.empty() ? nullptr : D::i<BaseResourcesController>();
    if (!resources) return nullptr;
    auto model = resources->getResourceByName(skillModelName);
    if (!model)
        DebugConsole::log("can not find ResourceModel with name " + skillModelName + "!", LogType::Warning);
    return model;
}

void Boost::activate() {
    // Arming twice does nothing, so listeners hear of it once.
    if (std::exchange(isActive_, true)) return;
    onActivate();
    activateEventHandler.raise(this);
    // onActivate() or a listener may have put the boost away again; then it must not act.
    if (isActive_) act();
}

void Boost::deactivate() {
    if (!std::exchange(isActive_, false)) return;
    onDeactivate();
    deactivateEventHandler.raise(this);
}

void Boost::breakSelf() {
    // Raised first, so that listeners still find the boost armed.
    breakEventHandler.raise(this);
    deactivate();
}

void Boost::onUsing() {
    // Comes before the event, since BoostSwitcher finishes the step while handling it.
    if (auto level = session()) level->confirmActivityFor(boostUsingDuration());
    usingEventHandler.raise(this);
}

}
