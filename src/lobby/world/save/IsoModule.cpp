/*
 * Joins the island's models to the model system: it pairs IsoModel with its user data type and
 * makes the provider that loads them.
 */
#include "lobby/world/save/IsoModule.h"

#include "lobby/world/save/IsoModel.h"
#include "lobby/world/save/IsoModelUserData.h"
#include "lobby/world/save/IsoModelsProvider.h"

namespace game {

DESCRIBE(IsoModule) { d.base<GEModule>().creates<GEModule>(); }

GEModule::Types IsoModule::modelTypes() const {
    return {{&Type::of<IsoModel>(), &Type::of<IsoModelUserData>()}};
}

std::shared_ptr<AbstractModelProvider> IsoModule::createModelProvider() const {
    return std::make_shared<IsoModelsProvider>();
}

}
