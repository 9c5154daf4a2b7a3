// Fills up the player's lives. Who lacks none can't buy it.
#pragma once

#include "data/products/ProductModificationsBehaviour.h"

namespace game {

class RestoreLivesModificationBehaviour : public ProductModificationsBehaviour {
public:
    bool applicableModificationsAvailable() const override;
    UDModifications applicableModifications() const override;
    static void describe(Describe<RestoreLivesModificationBehaviour>&);
};

}
