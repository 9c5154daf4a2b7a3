// An amount that each player gets once: given on several devices, it counts once when they meet. So the amount for one mark
// stays the same for ever.
//
//   manager->applyUDModifications(Gift::of(*gold->resourceUserData(), 300, "startResources"));
#pragma once

#include "data/resources/ResourceUserData.h"

namespace game {

class Gift : public UDModification {
public:
    std::string mark; // what it is given for

    static UDModifications of(const ResourceUserData& resource, int amount, const std::string& mark);
    // The same of a change that adds an amount.
    static std::shared_ptr<UDModification> of(const UDModification& change, const std::string& mark);
};

}
