#include "data/resources/ResourceModel.h"

#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(ResourceModel) {
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(GEModelAttribute, "resource")
        .tag(ServerModelType, "Resources");
    d.field("DefaultMaxValue", &ResourceModel::DefaultMaxValue).tag(ModelField, "max");
    d.field("DefaultRestorePeriod", &ResourceModel::DefaultRestorePeriod)
        .tag(ModelField, "increment_seconds");
    d.field("DefaultRestoreDeltaValue", &ResourceModel::DefaultRestoreDeltaValue)
        .tag(ModelField, "increment");
    d.field("DefaultIncrementalMaxValue", &ResourceModel::DefaultIncrementalMaxValue)
        .tag(ModelField, "incremental_max");
}

std::shared_ptr<ResourceUserData> ResourceModel::ResourceUserData() const {
    return std::dynamic_pointer_cast<game::ResourceUserData>(UserData());
}

bool ResourceModel::IsAvailable() const {
    auto userData = ResourceUserData();
    return userData && (userData->IsInfinited() || userData->Value() > 0);
}

}
