// Counts in a level what has burst for the stall.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/framework/EventLevelSign.h"

namespace game {

class CollectEventLevelSign : public EventLevelSign {
public:
    std::vector<Ref<Label>> amounts; // their nodes have the names of the blocks' views

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void onFrame() override;
    static void describe(Describe<CollectEventLevelSign>&);

private:
    Ref<CollectSinglePlayerEvent> stall_;
};

}
