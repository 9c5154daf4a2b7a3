// Whether one can buy for money just now: what PopupManager asks before it opens a shop. The billing registers itself.
#pragma once

#include "core/game.h"

namespace game {

struct PurchasingAvailability {
    std::string reason = {}; // why one can't buy; empty when one can
    bool isAvailable() const { return reason.empty(); }
    explicit operator bool() const { return isAvailable(); }
};

class IPurchasing {
public:
    virtual ~IPurchasing() = default;
    virtual PurchasingAvailability isPurchasingAvailable() const = 0;
    virtual std::string currentStoreName() const = 0; // as players know it

    static std::string outOfReach(); // tells the player that it is
};

}
