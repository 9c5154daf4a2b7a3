// Gives the people of the island something to do when nobody needs them. As long as nobody is registered, nobody does
// anything.
#pragma once

#include "dialogue/ports/IIdleManager.h"
#include "engine/base/Action.h"

namespace game {

class IsoAlive;
class IsoIdleObject;

class IIslandIdleManager : public IIdleManager {
public:
    virtual void registerCharacter(IsoAlive& character) = 0;
    virtual void registerIdleObject(IsoIdleObject& place) = 0;

    virtual void softStopAllIdleActivity() = 0; // everybody ends gracefully what they do
    virtual void tryStartIdleOnUserClick(IsoIdleObject& place) = 0;
    // False when the person can't be disturbed.
    virtual bool tryInterrupt(const std::string& characterName, Action<> onInterrupted) = 0;
    // They end what they do, also when the story has left them in a pose. Told when they stand idle.
    virtual void interrupt(const std::string& characterName, Action<> onStanding) = 0;
};

}
