// Turns the data of one kind of store into models and back, each type by a strategy of its own.
#pragma once

#include "data/providers/AbstractModelProvider.h"

namespace game {

class AbstractModelProviderStrategyWrapper {
public:
    virtual ~AbstractModelProviderStrategyWrapper() = default;

    virtual std::vector<const Type*> modelTypes() const = 0;
    // Null for other types.
    virtual std::shared_ptr<const AbstractModelProviderStrategy> getStrategyForType(
        const Type& type) const = 0;

    // Runs beside the main thread. A type that the store lacks gives an empty list. Throws when anything can't be
    // read: the whole load fails then.
    virtual ModelMap loadModels(const ModelFilters& modelFilters, const Value& inputData) const = 0;

    // What the store has to write. On the main thread, since the models are in use. Throws when a type can't be
    // written: nothing is then.
    virtual Value prepareModels(const ModelMap& models, bool isDeletion) const = 0;
};

}
