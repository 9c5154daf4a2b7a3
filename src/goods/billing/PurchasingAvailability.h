#pragma once

#include "core/game.h"

namespace game {

struct PurchasingAvailability {
    std::string reason = {}; // why one can't buy; empty when one can
    bool isAvailable() const { return reason.empty(); }
    explicit operator bool() const { return isAvailable(); }
};

}
