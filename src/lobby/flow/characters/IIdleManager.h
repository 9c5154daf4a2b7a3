// Gives the people of the island something to do when nobody needs them. As long as nobody is registered, nobody does
// anything.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"

namespace game {

class IsoAlive;
class IsoIdleObject;

class IIdleManager {
public:
    virtual ~IIdleManager() = default;

    virtual const std::string& mainCharacterName() const = 0; // the one who goes where the player taps
    virtual void registerCharacter(IsoAlive& character) = 0;
    virtual void registerIdleObject(IsoIdleObject& place) = 0;

    virtual void tryStartIdleOnUserClick(IsoIdleObject& place) = 0;
    // False when the person can't be disturbed.
    virtual bool tryInterrupt(const std::string& characterName, Action<> onInterrupted) = 0;
    virtual void markBusy(const std::string& characterName, bool isBusy) = 0;
};

}
