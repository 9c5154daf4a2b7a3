#include "lobby/save/IsoModule.h"

#include "data/providers/ShippedModelsProvider.h"
#include "lobby/save/IsoModelUserData.h"
#include "lobby/save/IsoObjectsModelCollection.h"

namespace game {

DESCRIBE(IsoModule) { d.base<GEModule>().creates<GEModule>(); }

GEModule::Types IsoModule::modelTypes() const {
    return {{&Type::of<IsoModel>(), &Type::of<IsoModelUserData>()}};
}

std::shared_ptr<AbstractModelProvider> IsoModule::createModelProvider() const {
    return std::make_shared<ShippedModelsProvider>(Type::of<IsoModel>(), [] {
        ModelMap models;
        models.add(IsoObjectsModelCollection::mainInstance()->getIsoModels());
        return models;
    });
}

}
