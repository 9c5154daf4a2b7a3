// The player's yes to being counted: without it nothing about them is gathered, kept or sent.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"

namespace game {

class IPlayerConsent {
public:
    virtual ~IPlayerConsent() = default;
    virtual bool isGiven() const = 0;
    // The player has yet to answer: until then nothing leaves the game that tells who plays. Where no person plays, nobody is
    // asked.
    virtual bool isDue() const { return false; }
    virtual void give() = 0;
    virtual void withdraw() = 0;

    Event<bool> changed; // whether it is given now
};

}
