// A game-entity manager over the test entities.
#pragma once

#include "data/gem/CommonGEManager.h"
#include "data/prefs/PersistentPrefModel.h"
#include "tests/data/gem/GameData.h"

namespace game {

// Offers the test entities and PersistentPrefModel. The latter has no list in the test document;
// its models are made while the game runs.
class TestModulesFactory : public IGEModulesFactory {
public:
    // Being static, it outlives the test that fills it, so that test has to empty it again.
    static inline std::vector<const Type*> more; // that a test needs

    std::vector<const Type*> allModelTypes() const override {
        auto types = testModelTypes;
        types.push_back(&Type::of<PersistentPrefModel>());
        types.insert(types.end(), more.begin(), more.end());
        return types;
    }
    // Only the types paired here get user data; products and links have none.
    OrderedMap<const Type*, const Type*> udTypes() const override {
        return {{&Type::of<ResourceModel>(), &Type::of<ResourceUserData>()},
                {&Type::of<PersistentPrefModel>(), &Type::of<PersistentPrefUserData>()}};
    }
    std::shared_ptr<AbstractModelProvider> createJsonModelProvider(
        std::shared_ptr<AbstractModelProviderStorageDriver> driver) const override {
        return testProvider(std::move(driver));
    }
};

class TestGEManager : public CommonGEManager {
public:
    // Not owned: the text must stay alive until the provider has been built from it.
    const char* document = testDocument;

protected:
    std::shared_ptr<AbstractModelProvider> createAllModelProvider() override {
        return geModulesFactory->createJsonModelProvider(
            std::make_shared<StringModelProviderStorageDriver>(document));
    }
};

}
