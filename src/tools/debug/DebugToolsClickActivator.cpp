/*
 * Counts the presses of a button and opens the panel once enough of them fall within a time
 * window. The preloader's variant counts without a window.
 */
#include "tools/debug/DebugToolsClickActivator.h"

#include "core/log/DebugModel.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(DebugToolsClickActivator) {
    using A = DebugToolsClickActivator;
    d.base<DebugToolsActivator>();
    d.field("selfButton", &A::selfButton);
    d.field("amountOfClicks", &A::amountOfClicks);
    d.field("timeToClicks", &A::timeToClicks);
}
DESCRIBE(PreloaderDebugToolsActivator) {
    d.base<Scriptlet>();
    d.call("Clicked", &PreloaderDebugToolsActivator::onClicked);
}

void DebugToolsClickActivator::init() {
    DebugToolsActivator::init();
    if (selfButton) listen(selfButton->onClick, {this, &DebugToolsClickActivator::onClicked});
}

void DebugToolsClickActivator::onClicked() {
    double now = Time::unscaled();
    timeStamps_.push_back(now);
    // With a window of 3 seconds and 3 presses needed, presses at 0, 2 and 4 open nothing: at 4
    // the first is too old, and two remain.
    std::erase_if(timeStamps_, [&](double stamp) { return now - stamp > timeToClicks; });
    if (int(timeStamps_.size()) < amountOfClicks) return;
    // The next opening needs a full set of presses again.
    timeStamps_.clear();
    activateTools();
}

void PreloaderDebugToolsActivator::onClicked() {
    // Presses made while the debug UI is off aren't counted.
    if (!DebugModel::showDebugUI || ++clicks_ < 3) return;
    for (auto* child : node()->children()) child->setActive(true);
}

}
