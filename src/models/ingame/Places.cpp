#include "models/ingame/Places.h"

namespace game {

std::vector<IntVector2> readPlaces(const JSONNode& json) {
    std::vector<IntVector2> places;
    if (json.IsArray())
        for (const JSONNode& place : json.Childs())
            if (place.IsArray()) places.push_back({place[0].AsInt(), place[1].AsInt()});
    return places;
}

JSONArray writePlaces(const std::vector<IntVector2>& places) {
    JSONArray json;
    for (IntVector2 place : places) {
        JSONArray pair;
        pair.Add(place.x);
        pair.Add(place.y);
        json.Add(pair);
    }
    return json;
}

}
