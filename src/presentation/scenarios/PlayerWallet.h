// What the player has and what a level changes of it, in the words of the scenarios.
#pragma once

#include "data/gem/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"

namespace game {

class PlayerWallet {
public:
    // Null without game data.
    static std::shared_ptr<ResourceUserData> Of(const std::string& resource);
    static int Amount(const std::string& resource);
    static bool HasLife();           // or endless ones
    static std::string NextLifeIn(); // minutes and seconds; empty when there are enough
    static void Add(const std::string& resource, int amount);
    static bool Pay(const std::string& resource,
                    int amount); // false: there isn't enough, and nothing changes
    static void Apply(const UDModifications& modifications);
};

}
