// Rewards as texts: "gold=100, life=infinite_until:3600" is 100 gold, and an hour of lives without end.
#pragma once

#include "data/entities/UDModification.h"

namespace game {

class SimpleModificationsStringParser {
public:
    // Throws when a part can't be read or names no resource.
    static UDModifications parseString(std::string_view text);
    // Of one part: the resource's name, and what stands after the "=".
    static UDModifications createResourceModification(const std::string& resourceName,
                                                      std::string_view value);
};

}
