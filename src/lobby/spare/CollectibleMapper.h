// The treasures that the player finds, one in each episode of the main season.
#pragma once

#include "core/game.h"

namespace game {

struct CollectibleModel {
    std::string texturePath, epizodeName, description;
    int epizodeNumber() const; // from 0; the name ends in the one from 1
};

class CollectibleMapper {
public:
    // Nothing, with a log line, when there is no such episode.
    static std::optional<CollectibleModel> getCollectibleByEpizodeNumber(int epizodeNumber); // from 0
    static CollectibleModel getCollectibleByEpizodeName(const std::string& name); // throws when there is none
};

}
