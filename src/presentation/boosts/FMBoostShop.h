// Sells the tools of a level in a popup of each, and gives the first one away.
#pragma once

#include "presentation/boosts/BoostShop.h"

namespace game {

class FMBoostShop : public BoostShop {
public:
    void giveFirst(); // of the next one that has opened, one a level; its lesson tells of it

    static void describe(Describe<FMBoostShop>&);

protected:
    void tryPurchaseBoost(const Ref<Boost>& boost) override;

private:
    void onClosed(const Ref<Boost>& boost);
};

}
