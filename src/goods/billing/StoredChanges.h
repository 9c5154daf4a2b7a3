// Changes of the player's data as a text that is kept until they are due.
#pragma once

#include "core/json/JSONNode.h"
#include "data/entities/UDModification.h"

namespace game {

class StoredChanges {
public:
    static JSONArray write(const UDModifications& changes);
    static UDModifications read(const JSONNode& json); // without what can't be read
};

}
