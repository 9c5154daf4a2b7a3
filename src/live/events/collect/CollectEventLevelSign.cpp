/*
 * Shows the level's counts on a sign: each frame it reads temporaryCollectedData under the names
 * of the labels' nodes, until the event is finished.
 */
#include "live/events/collect/CollectEventLevelSign.h"

namespace game {

DESCRIBE(CollectEventLevelSign) {
    d.base<EventLevelSign>();
    d.field("amounts", &CollectEventLevelSign::amounts);
}

void CollectEventLevelSign::inject(Ref<BaseSinglePlayerEvent> event) {
    EventLevelSign::inject(event);
    stall_ = event.as<CollectSinglePlayerEvent>();
}

void CollectEventLevelSign::onFrame() {
    EventLevelSign::onFrame();
    if (!stall_ || stall_->isFinished()) return;
    for (auto& label : amounts) {
        auto text = Text::toText(stall_->temporaryCollectedData[label->node()->name]);
        // Without this check the pulse would start again in every frame.
        if (label->text == text) continue;
        label->text = text;
        Tween::scale(label->node(), 1, 0.25).from(1.35f).ease(Ease::OutQuad);
    }
}

}
