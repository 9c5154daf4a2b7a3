#include "lobby/save/IsoObjectsModelCollection.h"

namespace game {

DESCRIBE(IsoObjectsModelCollection::Entry) {
    d.field("name", &IsoObjectsModelCollection::Entry::name);
    d.field("type", &IsoObjectsModelCollection::Entry::type);
}
DESCRIBE(IsoObjectsModelCollection::LocationModelCollection) {
    d.field("locationName", &IsoObjectsModelCollection::LocationModelCollection::locationName);
    d.field("models", &IsoObjectsModelCollection::LocationModelCollection::models);
}
DESCRIBE(IsoObjectsModelCollection) {
    d.base<Assetlet>();
    d.field("locationCollections", &IsoObjectsModelCollection::locationCollections);
}

Ref<IsoObjectsModelCollection> IsoObjectsModelCollection::mainInstance() {
    auto collection = Assets::load<IsoObjectsModelCollection>("IsoObjectModelCollection");
    return collection ? collection : new IsoObjectsModelCollection;
}

std::vector<std::shared_ptr<IsoModel>> IsoObjectsModelCollection::getIsoModels() const {
    std::vector<std::shared_ptr<IsoModel>> models;
    auto add = [&](const std::string& name, const std::string& type) {
        models.push_back(std::make_shared<IsoModel>(int(models.size()) + 1, name, type));
    };
    for (auto& location : locationCollections)
        for (auto& [name, type] : location.models) add(name, type);
    for (auto name : {"SAVED_GAME", "SAVED_PREFS"}) add(name, IsoModel::isoStatic);
    return models;
}

}
