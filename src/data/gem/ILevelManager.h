// What the whole game may ask about its levels.
#pragma once

#include "core/game.h"

namespace game {

class IAdditionalLevelsProvider {
public:
    virtual ~IAdditionalLevelsProvider() = default;
    virtual int GetTotalAmountLevels() const = 0;
};

class ILevelManager {
public:
    virtual ~ILevelManager() = default;
    virtual bool IsLoaded() const = 0; // entities and the player's data are there
    virtual int GetUserLevel() const = 0;
    virtual void RegisterAdditionalLevelsProvider(std::shared_ptr<IAdditionalLevelsProvider> provider) = 0;
    virtual int GetAmountAvailableLevels() const = 0; // of all registered providers
};

}
