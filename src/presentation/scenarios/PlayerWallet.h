// What the player has and what a level changes of it, in the words of the scenarios.
#pragma once

#include "data/gem/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"

namespace game {

class PlayerWallet {
public:
    static constexpr const char* StarResource = "rum"; // the stars of this game

    // Null without game data.
    static std::shared_ptr<ResourceUserData> Of(const std::string& resource);
    static bool HasLife(); // or endless ones
    static void Add(const std::string& resource, int amount);
    static void Apply(const UDModifications& modifications);
    // Posts the game event of what was given, or taken (below 0).
    static void Notify(const char* event, const char* item, const std::string& resource, int amount);
};

}
