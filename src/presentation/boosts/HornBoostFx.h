// What a boost throws onto the board comes out of a light, flies to its place on an arc, and lands so that its neighbours
// feel it. A bomb is heavier, and heard deeper.
#pragma once

#include "level/boosts/BoostSwitcher.h"
#include "level/boosts/SetConcreteBlockGeneratorBoost.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class HornBoostFx : public Scriptlet {
public:
    void init(const BoostSwitcher& boosts); // that it shows

    static void describe(Describe<HornBoostFx>&);

private:
    using Flight = SetConcreteBlockGeneratorBoost::Flight;
    void play(const SetConcreteBlockGeneratorBoost& boost, const std::vector<Flight>& flights);
    void flyTo(const Ref<SceneNode>& block, const Flight& flight, double seconds);
    void land(const Flight& flight);

    BoardEffects effects_{nullptr};
};

}
