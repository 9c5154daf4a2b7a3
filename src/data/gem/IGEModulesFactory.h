// What a game tells the data layer about its entities. Registered before the game-entity manager's init().
#pragma once

#include "core/game.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Type.h"

namespace game {

class AbstractModelProvider;
class AbstractModelProviderStorageDriver;

class IGEModulesFactory {
public:
    virtual ~IGEModulesFactory() = default;

    virtual std::vector<const Type*> allModelTypes() const = 0;
    // The class of the player's data, for each type of entities that has some.
    virtual OrderedMap<const Type*, const Type*> udTypes() const = 0;
    // All entities from one JSON document, which the driver reads.
    virtual std::shared_ptr<AbstractModelProvider> createJsonModelProvider(
        std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver) const = 0;
};

}
