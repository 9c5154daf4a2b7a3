// What a window that sells can be told before it opens.
#pragma once

#include "core/game.h"

namespace game {

enum class ShopContext { Golds, Coins, Boosters, Sets }; // what a shop for all shows first

// A shop that wants to know where it was asked for.
class ITrackableShopPopup {
public:
    virtual ~ITrackableShopPopup() = default;
    virtual void initShopTracking(const std::string& shopContext) = 0;
};

// A shop that has everything.
class IUniversalShopPopup {
public:
    virtual ~IUniversalShopPopup() = default;
    virtual void setStartingShopContext(ShopContext context) = 0;
};

}
