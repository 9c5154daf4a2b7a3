// An amount that has come with time, as it does on the player's other devices.
#pragma once

#include "data/entities/UDModification.h"

namespace game {

class Growth : public UDModification {
public:
    explicit Growth(const UDModification& change) : UDModification(change) {}
};

}
