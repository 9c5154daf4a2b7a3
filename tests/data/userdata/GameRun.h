// One run of the program, with the player's data in a folder that outlives it, and a game server if there is one.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "core/settings/DeviceIDHelper.h"
#include "core/util/CollectionUtils.h"
#include "data/entities/ModelFactory.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/ResourceUserData.h"
#include "data/userdata/BaseGEUserDataManager.h"
#include "net/FMServerApiManager.h"
#include "tests/support/TestGame.h"

namespace game {

// Builds the data layer over one folder: a file storage, a model manager and a user data manager
// that work with the same lists of types, with the resources gold and exp already in place. A test
// constructs it, calls load() to bring in what an earlier run stored, changes things through the
// manager, and leaves the last save to the destructor. A second object on the same folder, built
// after the first is gone, plays a restart.
class GameRun {
public:
    using UserDataTypes = GEUserDataFileStorage::UserDataTypes;

    // The network option is on just when a server is given, but the server API is registered in
    // both cases.
    explicit GameRun(const std::filesystem::path& folder, const std::string& server = "",
                     const UserDataTypes& more = {})
        : game(options(folder, !server.empty())) {
        ComponentProvider::registerComponent<IServerApiManager>(
            std::make_shared<FMServerApiManager>(server, DeviceIDHelper::get()));
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        UserDataTypes types{{&Type::of<ResourceModel>(), &Type::of<ResourceUserData>()},
                            {&Type::of<PersistentPrefModel>(), &Type::of<PersistentPrefUserData>()}};
        std::vector modelTypes{&Type::of<ResourceModel>(), &Type::of<PersistentPrefModel>()};
        // An entry for a model type that is already in the map replaces its user data type.
        for (auto& [modelType, userDataType] : more) {
            types[modelType] = userDataType;
            modelTypes.push_back(modelType);
        }
        storage = std::make_shared<GEUserDataFileStorage>("ud.json", types);
        models = std::make_shared<BaseGEModelManager>(modelTypes);
        add("gold", 1);
        add("exp", 2);
        manager = std::make_shared<BaseGEUserDataManager>(models, types, storage);
    }
    // The body runs before the members are destroyed, so the managers and the game still exist
    // during the save.
    ~GameRun() { manager->saveNow(); } // as the game does when it is left
    void load() {
        storage->init();
        // Gold and exp have models from the constructor, but those of the preferences come out of
        // the storage itself. They are added before manager->load() starts, so that it finds them.
        storage->getPartialModelProvider(Type::of<PersistentPrefModel>())
            ->beginLoadModels({}, [&](const std::optional<ModelMap>& loaded) {
                models->addOrUpdateModelsByName(Type::of<PersistentPrefModel>(),
                                                CollectionUtils::toList<GEModel>(loaded->begin()->second));
                manager->load();
            });
        while (!manager->isLoaded()) game.frames(1);
        // Loading may end some frames later, so the loop above keeps the game running, and syncing
        // starts only on loaded data.
        manager->startAutoSync();
    }
    // Also works after load(), for a resource that turns up late.
    void add(const std::string& name, int id) {
        auto resource = std::make_shared<ResourceModel>(id, name);
        resource->defaultMaxValue = 1'000'000;
        models->addOrUpdateModels(Type::of<ResourceModel>(), {resource}, false);
    }
    static UDModification::Pointer more(const char* resource, int delta) {
        return UDModification::createUDModification<ResourceModel>(resource, "count", {.delta = delta});
    }
    static UDModification::Pointer pref(const char* name, const char* text) {
        return UDModification::createStringUDModification<PersistentPrefModel>(name, "data", text);
    }
    std::shared_ptr<ResourceModel> resource(const char* name) {
        return models->getModel<ResourceModel>(name);
    }
    // Has no fallback as pref() has with its "none": the resource must have been added and must
    // have its user data.
    int count(const char* name) { return resource(name)->resourceUserData()->value(); }
    std::string pref(const char* name) {
        auto model = models->getModel<PersistentPrefModel>(name);
        return model ? std::static_pointer_cast<PersistentPrefUserData>(model->userData())->data.value()
                     : "none";
    }

    // Declared first, so it is built before the storage and the managers and destroyed after them.
    TestGame game;
    std::shared_ptr<GEUserDataFileStorage> storage;
    std::shared_ptr<BaseGEModelManager> models;
    std::shared_ptr<BaseGEUserDataManager> manager;

private:
    static Options options(const std::filesystem::path& folder, bool isOnline) {
        Options options = Options::test();
        options.network = isOnline;
        options.data = folder;
        return options;
    }
};

}
