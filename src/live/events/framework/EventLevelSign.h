// Says in a level, or beside its goals, that an event runs; in the last minutes also how many are left. When the event is
// over it slides out.
#pragma once

#include "core/util/IInjectableOf.h"
#include "live/events/framework/BaseSinglePlayerEvent.h"
#include "ui/widgets/TimerView.h"

namespace game {

class EventLevelSign : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    Ref<TimerView> timerView;
    bool isTimeAlwaysShown = false;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void onFrame() override;
    static void describe(Describe<EventLevelSign>&);

private:
    Ref<BaseSinglePlayerEvent> event_;
    bool isGone_ = false;
};

}
