// Something that people can do at a place of the island when they have nothing else to do: a short conversation.
//
// After it was played it is passed over for `cooldown` searches. Who looks for something to do takes one with a present
// priority above 0.
#pragma once

#include "core/game.h"
#include "engine/base/Describe.h"

namespace game {

class IdleItem {
public:
    // Who finds it: its main person if all others are free, too; each of its people; its main person.
    enum class StartCondition { EverybodyIsFree, SomeoneIsFree, MainIsFree };

    std::string idleName; // the conversation
    int priority = 0;     // its weight among the others
    int cooldown = 1;
    StartCondition startCondition = StartCondition::EverybodyIsFree;
    std::string mainCharacterName;
    std::vector<std::string> additionalCharacterNames;
    std::optional<bool> isByNight; // without: at any time
    std::optional<int> minute;     // of the player's day, from which on it comes before all else, once
    std::string place;             // for logs; empty: wherever they are
    bool isWork = false;           // at a building site, which comes before all else
    bool isSpoken = false;         // somebody says something

    int currentPriority = -1; // not set yet
    int currentCooldown = 0;

    void tryResetPriority();
    void setOnCooldown();

    static void describe(Describe<IdleItem>&);
};

}
