// Lists of places as level files hold them: [[column, row], …].
#pragma once

#include "core/json/JSONNode.h"
#include "models/ingame/IntVector2.h"

namespace game {

std::vector<IntVector2> readPlaces(const JSONNode& json); // passes over what is no pair
JSONArray writePlaces(const std::vector<IntVector2>& places);

}
