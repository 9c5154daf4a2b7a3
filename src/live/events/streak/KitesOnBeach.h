// A kite flies over the island's beach for each level won in a row; the others sleep on the sand. After a level the player
// sees how one rises, or how all come down.
#pragma once

#include "core/util/IInjectableOf.h"
#include "live/events/streak/StreakEvent.h"

namespace game {

class KitesOnBeach : public Scriptlet, public IInjectableOf<Ref<BaseSinglePlayerEvent>> {
public:
    struct Kite {
        Ref<SceneNode> kite, line, peg, asleep;
        static void describe(Describe<Kite>&);
    };
    std::vector<Kite> kites;

    void inject(Ref<BaseSinglePlayerEvent> event) override;
    void onFrame() override;
    static void describe(Describe<KitesOnBeach>&);

private:
    Ref<StreakEvent> event_;
    std::vector<Vec3> places_;  // in the air
    std::vector<float> height_; // 0 on the sand, 1 in the air
    double wait_ = 0;
};

}
