/*
 * Compares the current network's tag with its own in each frame, so a change of network shows
 * without an event.
 */
#include "social/spare/ToggleBySocialWidget.h"

#include "core/ports/ISocialNetworkService.h"
#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(ToggleBySocialWidget) {
    d.base<Scriptlet>();
    d.field("socialTag", &ToggleBySocialWidget::socialTag);
    d.field("whenMatched", &ToggleBySocialWidget::whenMatched);
    d.field("whenNotMatched", &ToggleBySocialWidget::whenNotMatched);
}

void ToggleBySocialWidget::onFrame() {
    auto social = D::i<ISocialNetworkService>();
    // Without a service both nodes stay as they are.
    if (!social) return;
    bool isMatched = social->socialNetworkTag() == socialTag;
    // The state is set only when it is wrong, to avoid a setActive in each frame. For the other
    // node, wrong means that it equals isMatched.
    if (whenMatched && whenMatched->isActive() != isMatched) whenMatched->setActive(isMatched);
    if (whenNotMatched && whenNotMatched->isActive() == isMatched) whenNotMatched->setActive(!isMatched);
}

}
