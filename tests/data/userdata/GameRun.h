// One run of the program, with the player's data in a folder that outlives it, and a game server if there is one.
#pragma once

#include "core/registry/ComponentProvider.h"
#include "core/util/CollectionUtils.h"
#include "core/util/DeviceIDHelper.h"
#include "data/gem/BaseGEModelManager.h"
#include "data/gem/ModelFactory.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/resources/ResourceUserData.h"
#include "data/userdata/BaseGEUserDataManger.h"
#include "net/FMServerApiManager.h"
#include "tests/support/TestGame.h"

namespace game {

class GameRun {
public:
    explicit GameRun(const std::filesystem::path& folder, const std::string& server = "")
        : game(options(folder, !server.empty())) {
        ComponentProvider::RegisterComponent<IServerApiManager>(
            std::make_shared<FMServerApiManager>(server, DeviceIDHelper::Get()));
        ComponentProvider::RegisterComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        GEUserDataFileStorage::UserDataTypes types{
            {&Type::of<ResourceModel>(), &Type::of<ResourceUserData>()},
            {&Type::of<PersistentPrefModel>(), &Type::of<PersistentPrefUserData>()}};
        storage = std::make_shared<GEUserDataFileStorage>("ud.json", types);
        models = std::make_shared<BaseGEModelManager>(
            std::vector{&Type::of<ResourceModel>(), &Type::of<PersistentPrefModel>()});
        add("gold", 1);
        add("exp", 2);
        manager = std::make_shared<BaseGEUserDataManger>(models, types, storage);
    }
    ~GameRun() { manager->SaveNow(); } // as the game does when it is left
    void load() {
        storage->init();
        storage->GetPartialModelProvider(Type::of<PersistentPrefModel>())
            ->BeginLoadModels({}, [&](const std::optional<ModelMap>& loaded) {
                models->AddOrUpdateModelsByName(Type::of<PersistentPrefModel>(),
                                                CollectionUtils::ToList<GEModel>(loaded->begin()->second));
                manager->load();
            });
        while (!manager->IsLoaded()) game.frames(1);
        manager->StartAutoSync();
    }
    void add(const std::string& name, int id) {
        auto resource = std::make_shared<ResourceModel>(id, name);
        resource->DefaultMaxValue = 1'000'000;
        models->AddOrUpdateModels(Type::of<ResourceModel>(), {resource}, false);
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
    int count(const char* name) { return resource(name)->ResourceUserData()->Value(); }
    std::string pref(const char* name) {
        auto model = models->getModel<PersistentPrefModel>(name);
        return model ? std::static_pointer_cast<PersistentPrefUserData>(model->UserData())->data.Value()
                     : "none";
    }

    TestGame game;
    std::shared_ptr<GEUserDataFileStorage> storage;
    std::shared_ptr<BaseGEModelManager> models;
    std::shared_ptr<BaseGEUserDataManger> manager;

private:
    static Options options(const std::filesystem::path& folder, bool isOnline) {
        Options options = Options::test();
        options.network = isOnline;
        options.data = folder;
        return options;
    }
};

}
