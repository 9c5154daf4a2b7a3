// The entities of this game, and the shipped data that they come from.
#pragma once

#include "data/gem/IGEModulesFactory.h"

namespace game {

class GEModulesFactory : public IGEModulesFactory {
public:
    std::vector<const Type*> allModelTypes() const override;
    OrderedMap<const Type*, const Type*> udTypes() const override;
    std::shared_ptr<AbstractModelProvider> createJsonModelProvider(
        std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver) const override;

    // The same with boards and focus groups, as an editor's server has it.
    static std::shared_ptr<AbstractModelProvider> createEditorJsonModelProvider(
        std::shared_ptr<AbstractModelProviderStorageDriver> storageDriver);

    // Another version replaces the player's copy of the database.
    static std::shared_ptr<AbstractModelProvider> createModelSQLiteProvider(int fileVersion);
    // Selectors, and the boards by the names of their selectors.
    static std::shared_ptr<AbstractModelProvider> createSelectorModelProvider(int fileVersion);
};

}
