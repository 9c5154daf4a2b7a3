// Gives the player what a popup of the lobby holds, and lets it fly to where it is kept.
//
//   GiftFlight::give(changes, views);      then close the popup: the signs come back meanwhile
#pragma once

#include "data/entities/UDModification.h"
#include "ui/widgets/AbstractResourceView.h"

namespace game {

class GiftFlight {
public:
    using Views = std::vector<Ref<AbstractResourceView>>;

    static void give(const UDModifications& changes, const Views& views);
    // The same for a gift that `apply` gives.
    static void give(const Action<>& apply, const Views& views);
};

}
