// 5,000 entities from a JSON document, and 1,000 changes of the player's data.
#include "core/registry/ComponentProvider.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/gem/ModelFactory.h"
#include "data/providers/BaseModelProvider.h"
#include "data/providers/GEModelJsonModelProviderStrategy.h"
#include "data/providers/JsonModelProviderStrategyWrapper.h"
#include "data/providers/StringModelProviderStorageDriver.h"
#include "data/resources/ResourceUserData.h"
#include "tests/support/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {

// Its address is the key under which loadModels() registers the place of the resources, and also
// what the manager is given.
static const Type& type = Type::of<ResourceModel>();

static std::string makeDocument(int count) {
    JSONClass root;
    JSONArray list;
    // The list goes into the root while still empty and is filled afterwards, so both must share
    // one array.
    root["resources"] = list;
    for (int i = 0; i < count; i++) {
        JSONClass resource;
        resource["id"] = i;
        resource["name"] = "resource_" + Text::toText(i);
        resource["max"] = 1000;
        resource["increment_seconds"] = 1800;
        resource["increment"] = 1;
        resource["incremental_max"] = 5;
        list.Add(resource);
    }
    return root.ToString();
}

// Puts a new manager over the text: the storage driver holds the document, and the wrapper pairs
// the type with its strategy and the key of its list. The provider must be set before load() is
// called.
static std::shared_ptr<BaseGEModelManager> loadModels(TestGame& game, const std::string& document) {
    auto strategy = std::make_shared<GEModelJsonModelProviderStrategy>();
    OrderedMap<const Type*, JsonModelProviderStrategyWrapper::Place> places{{&type, {strategy, "resources"}}};
    auto manager = std::make_shared<BaseGEModelManager>(std::vector{&type});
    manager->setModelProvider(
        std::make_shared<BaseModelProvider>(std::make_shared<StringModelProviderStorageDriver>(document),
                                            std::make_shared<JsonModelProviderStrategyWrapper>(places)));
    // The models need not be there when this returns, so frames are stepped until they are. Those
    // frames are part of the measured time.
    manager->load();
    while (!manager->IsLoaded()) game.frames(1);
    return manager;
}

static void loadEntities(benchmark::State& state) {
    TestGame game;
    // Registered once, before the first models are loaded.
    ComponentProvider::RegisterComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
    std::string document = makeDocument(5000);
    // The returned manager is dropped at once, so each round starts with a new one.
    for (auto _ : state) loadModels(game, document);
}
BENCHMARK(loadEntities)->Unit(benchmark::kMillisecond);

static void changeResources(benchmark::State& state) {
    TestGame game;
    auto gold = std::make_shared<ResourceModel>(1, "gold");
    // Set before the user data is created from this model.
    gold->DefaultMaxValue = 1000000;
    GEUserData::Create(Type::of<ResourceUserData>(), *gold);
    // Each of the 1,000 changes adds 1 in two steps: the user data first describes the change as
    // modifications, then each of them is applied by the name of its field. Amounts carry over
    // from round to round, as the model is made only once.
    for (auto _ : state)
        for (int i = 0; i < 1000; i++)
            for (auto& modification : gold->ResourceUserData()->CreateModificationByValue(1))
                gold->ResourceUserData()->SetIntValue(modification->field_name, modification->change, 5);
}
BENCHMARK(changeResources)->Unit(benchmark::kMillisecond);

}
