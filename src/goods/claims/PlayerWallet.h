// What the player has and what a level changes of it, in the words of the scenarios.
#pragma once

#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"
#include "goods/claims/Claims.h"

namespace game {

class PlayerWallet {
public:
    static constexpr const char* starResource = "rum"; // the stars of this game

    // Null without game data.
    static std::shared_ptr<ResourceUserData> of(const std::string& resource);
    static bool hasLife(); // or endless ones
    static void add(const std::string& resource, int amount);
    // A claim that counts once for each player, on however many devices it was paid. False: the player has had it, or can't
    // have it yet.
    static bool giveOnce(const std::string& resource, int amount, const std::string& mark);
    static bool wasGiven(const std::string& mark) { return Claims::isPaid(mark); }
    static void apply(const UDModifications& modifications);
    static bool pay(const std::string& resource, int price); // false: there is too little
    static void whenSaved(Action<> done); // as that of the player's data; at once without game data
};

}
