// Functions for scripts: what one record is to another (SetStatus, GetStatus), how much (SetRelationship and its like),
// GetLocalizedText, and RandomElement.
#pragma once

#include "core/game.h"

namespace game {

class LuaRelationships {
public:
    static void registerFunctions(); // and forgets all
};

}
