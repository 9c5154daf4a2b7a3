// Keeps the player's data of many entities with a record for each, under the entity's name, in place of the one document
// of GEUserDataFileStorage. The class of the data tells how its records call that name:
//
//   DESCRIBE(LvlUserData) { d.base<GEUserData>()….tag(geModelNameFieldName, "modelName"); }
//
// Loading fills the data that the given entities have, as it was stored: that is no change. Main thread only.
#pragma once

#include "data/entities/GEUserData.h"
#include "data/providers/AbstractModelProviderStrategy.h"

namespace game {

inline constexpr const char* geModelNameFieldName = "modelNameField";

class GEUserDataModelProviderStrategy : public AbstractModelProviderStrategy {
public:
    using UserDataList = std::vector<std::shared_ptr<GEUserData>>;

protected:
    // Throws for a class that doesn't tell it.
    static const std::string& getGEModelNameFieldName(const Type& userDataType);
    static std::map<std::string, std::shared_ptr<GEUserData>> byModelName(const Type& userDataType,
                                                                          const GEModels& models);
    static std::string modelNameOf(const GEUserData& userData); // throws when the entity is no more

    static std::string toText(const GEUDField& field);
    static void fill(GEUDField& field, const std::string& text, int64_t lastModificationTime);
};

}
