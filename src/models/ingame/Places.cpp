/*
 * Converts places to JSON pairs of x and y and back, keeping their order.
 */
#include "models/ingame/Places.h"

namespace game {

std::vector<IntVector2> readPlaces(const JSONNode& json) {
    std::vector<IntVector2> places;
    // JSON that is no array gives an empty list, not an error.
    if (json.isArray())
        for (const JSONNode& place : json.childs())
            if (place.isArray()) places.push_back({place[0].asInt(), place[1].asInt()});
    return places;
}

JSONArray writePlaces(const std::vector<IntVector2>& places) {
    JSONArray json;
    for (IntVector2 place : places) {
        JSONArray pair;
        pair.add(place.x);
        pair.add(place.y);
        json.add(pair);
    }
    return json;
}

}
