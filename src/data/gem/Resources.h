// The names of the standard resources.
#pragma once

namespace game {

struct Resources {
    static constexpr const char *LifeResourceName = "life", *GoldResourceName = "gold",
                                *CoinResourceName = "coins", *StarResourceName = "star",
                                *ExpResourceName = "exp", *CollectableLifeResourceName = "collectableLife";
};

}
