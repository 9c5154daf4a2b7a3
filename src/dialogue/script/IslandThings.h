// The things of the island with the states that each can have, from a packed scene.
#pragma once

#include "core/game.h"
#include "engine/assets/Data.h"

namespace game {

class IslandThings {
public:
    using States = std::vector<std::string>;
    static std::map<std::string, States> read(const Data& scene);
    static std::vector<std::string> fogs(const Data& scene); // that can be cleared
};

}
