#pragma once

#include "core/util/IInjectableOf.h"
#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

// Beside the goals of a level: how far it still is to the next stop.
class BattlePassBarrelContainer : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    Ref<ProgressBarController> progressBar;
    Ref<Label> progressLabel, currentStage;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    static void describe(Describe<BattlePassBarrelContainer>&);
};

}
