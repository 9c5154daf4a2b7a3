// Models in one JSON document, each type under a path of its own, such as "levels" or "data.levels"; the empty path is
// the document itself. Under it stands an array with an object for each model, or one object.
//
// What is prepared is a whole new document: it holds only the types that are saved.
#pragma once

#include "data/json/BaseJsonModelProviderStrategy.h"
#include "data/providers/AbstractModelProviderStrategyWrapper.h"

namespace game {

class JsonModelProviderStrategyWrapper : public AbstractModelProviderStrategyWrapper {
public:
    struct Place {
        std::shared_ptr<const BaseJsonModelProviderStrategy> strategy;
        std::string path;
        bool isArray = true;
    };

    explicit JsonModelProviderStrategyWrapper(OrderedMap<const Type*, Place> places)
        : places_(std::move(places)) {}

    std::vector<const Type*> modelTypes() const override;
    std::shared_ptr<const AbstractModelProviderStrategy> getStrategyForType(const Type& type) const override;
    // Takes a text or a JSONNode.
    ModelMap loadModels(const ModelFilters& modelFilters, const Value& inputData) const override;
    Value prepareModels(const ModelMap& models, bool isDeletion) const override; // a text; can't delete

private:
    const OrderedMap<const Type*, Place> places_;
};

}
