/*
 * Describes an island object as a game entity and gives its user data in the matching type, or
 * null if the cast fails.
 */
#include "lobby/save/IsoModel.h"

#include "lobby/save/IsoModelUserData.h"

namespace game {

DESCRIBE(IsoModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>().tag(serverModelType, "IsoObjects");
    d.field("type", &IsoModel::type);
}

std::shared_ptr<IsoModelUserData> IsoModel::isoUserData() const {
    return std::dynamic_pointer_cast<IsoModelUserData>(userData());
}

}
