#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/ui/Label.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "ui/widgets/TimerView.h"

namespace game {

// Counts in a level what has burst for the stall. In the last minutes it says how many are left.
class CollectEventLevelSign : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    std::vector<Ref<Label>> amounts; // their nodes have the names of the blocks' views
    Ref<TimerView> timerView;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void onFrame() override;
    static void describe(Describe<CollectEventLevelSign>&);

private:
    void slideOut();

    Ref<CollectSinglePlayerEvent> event_;
    bool isGone_ = false;
};

}
