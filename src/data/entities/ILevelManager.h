// What the whole game may ask about its levels.
#pragma once

#include "core/game.h"

namespace game {

class IAdditionalLevelsProvider {
public:
    virtual ~IAdditionalLevelsProvider() = default;
    virtual int getTotalAmountLevels() const = 0;
};

class ILevelManager {
public:
    virtual ~ILevelManager() = default;
    virtual bool isLoaded() const = 0; // entities and the player's data are there
    virtual int getUserLevel() const = 0;
    virtual void registerAdditionalLevelsProvider(std::shared_ptr<IAdditionalLevelsProvider> provider) = 0;
    virtual int getAmountAvailableLevels() const = 0; // of all registered providers
};

}
