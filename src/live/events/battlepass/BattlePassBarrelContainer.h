// Beside the goals of a level: how far it still is to the next stop. It stands where the signs of other events leave room, or
// stays away.
#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/ui/UiRect.h"
#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

class BattlePassBarrelContainer : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    Ref<ProgressBarController> progressBar;
    Ref<Label> progressLabel, currentStage;
    Ref<SceneNode> look; // all that is seen
    // The anchor, 0 left or 1 right, and the position from there; the first free one counts.
    std::vector<Vec3> places;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void onFrame() override;
    static void describe(Describe<BattlePassBarrelContainer>&);

private:
    bool isFree() const;
};

}
