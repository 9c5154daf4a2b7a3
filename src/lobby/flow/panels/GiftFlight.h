// Gives the player what a popup of the lobby holds. It flies to where it is kept: gold and stars to their signs, boosts to
// the play button.
//
//   GiftFlight::give(changes, views);      then close the popup: the signs come back meanwhile
#pragma once

#include "data/entities/UDModification.h"
#include "ui/widgets/ResourceView.h"

namespace game {

class GiftFlight {
public:
    static void give(const UDModifications& changes, const std::vector<Ref<ResourceView>>& views);
    // The same for a gift that `apply` gives.
    static void give(const Action<>& apply, const std::vector<Ref<ResourceView>>& views);
};

}
