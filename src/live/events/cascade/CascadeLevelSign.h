// Says in a level what the list wants now.
#pragma once

#include "live/events/cascade/CascadeThingView.h"
#include "live/events/framework/EventLevelSign.h"

namespace game {

class CascadeLevelSign : public EventLevelSign {
public:
    Ref<CascadeThingView> thing;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void onFrame() override;
    static void describe(Describe<CascadeLevelSign>&);

private:
    Ref<CascadeSinglePlayerEvent> list_;
    int shown_ = -1;
};

}
