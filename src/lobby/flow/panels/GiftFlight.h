// Gives the player what a popup of the lobby holds. It flies to where it is kept, above the popups: gold and stars to their
// signs, which show the old amounts until it lands, and boosts to the play button.
//
//   GiftFlight::give(changes, views);      then close the popup: the signs come back meanwhile
#pragma once

#include "data/entities/UDModification.h"
#include "ui/widgets/ResourceView.h"

namespace game {

class GiftFlight : public Scriptlet {
public:
    static constexpr int mostCoins = 6;
    static constexpr double duration = 0.9, interval = 0.07; // seconds: of a flight, from thing to thing

    static void give(const UDModifications& changes, const std::vector<Ref<ResourceView>>& views);
    // The same for a gift that `apply` gives.
    static void give(const Action<>& apply, const std::vector<Ref<ResourceView>>& views);

    void onFrame() override;
    static void describe(Describe<GiftFlight>&);

private:
    void fly(const Ref<SceneNode>& thing, const std::string& resource, double delay);
    void onLanded(const Ref<SceneNode>& thing, const std::string& resource);

    int flying_ = 0;
};

}
