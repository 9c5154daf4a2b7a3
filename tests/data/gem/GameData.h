// Entities for tests: two products, their links, and three resources, as a shipped JSON document.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "data/entities/ModelFactory.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/json/GEModelJsonModelProviderStrategy.h"
#include "data/json/JsonModelProviderStrategyWrapper.h"
#include "data/products/ProductModel.h"
#include "data/products/ProductModificationLinkModel.h"
#include "data/providers/BaseModelProvider.h"
#include "data/resources/ResourceUserData.h"
#include "data/spare/StringModelProviderStorageDriver.h"
#include "tests/support/TestGame.h"

namespace game {

// The types that testProvider can read. Each type's name is also the key of its list in
// testDocument, so the two must be kept in step.
inline const std::vector<const Type*> testModelTypes{
    &Type::of<UDModification>(),
    &Type::of<ProductModel>(),
    &Type::of<ProductPriceModel>(),
    &Type::of<ProductModificationLinkModel>(),
    &Type::of<ProductInGameCurrencyLinkModel>(),
    &Type::of<ResourceModel>(),
};

// Two entries point nowhere on purpose: price 2 names product 99 and modification link 2 names
// modification 99, so tests can see that linking drops them. Product 8 has neither price nor
// links. Ids are unique within one list only; id 1 occurs in five of them. Tests rely on these
// numbers and on the order of the resources.
inline const char* testDocument = R"({
    "UDModification": [{"id": 1, "name": "5 lives", "model_name": "resource", "field_name": "count"},
                       {"id": 2, "name": "-30 gold", "model_name": "resource", "field_name": "count"}],
    "ProductModel": [{"id": 7, "name": "lives_5", "title": "Lives"}, {"id": 8, "name": "nothing"}],
    "ProductPriceModel": [{"id": 1, "product_id": 7, "currency": "USD", "price": "0.99"},
                          {"id": 2, "product_id": 99, "currency": "USD", "price": "9.99"}],
    "ProductModificationLinkModel": [{"id": 1, "modification_id": 1, "product_id": 7},
                                     {"id": 2, "modification_id": 99, "product_id": 7}],
    "ProductInGameCurrencyLinkModel": [{"id": 1, "modification_id": 2, "product_id": 7}],
    "ResourceModel": [{"id": 1, "name": "life", "max": 10, "increment_seconds": 1800, "increment": 1,
                       "incremental_max": 5},
                      {"id": 2, "name": "gold", "max": 1000000000}, {"id": 3, "name": "bonusLife", "max": 5}]
})";

// Builds a provider that reads the test types from whatever text the driver delivers. The driver
// is handed over to the provider.
inline std::shared_ptr<AbstractModelProvider> testProvider(
    std::shared_ptr<AbstractModelProviderStorageDriver> driver) {
    auto strategy = std::make_shared<GEModelJsonModelProviderStrategy>();
    OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place> places;
    // One strategy object serves all types; the places differ only in the key under which the list
    // stands.
    for (const Type* type : testModelTypes) places[type] = {strategy, type->name()};
    return std::make_shared<BaseModelProvider>(std::move(driver),
                                               std::make_shared<JsonModelProviderStrategyWrapper>(places));
}

}
