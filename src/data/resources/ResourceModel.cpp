/*
 * Ties the default limits and growth settings to their keys in the model data, and gives typed
 * access to what the player has.
 */
#include "data/resources/ResourceModel.h"

#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(ResourceModel) {
    d.base<GEModel>()
        .creates<GEModel, int, std::string>()
        .tag(geModelAttribute, "resource")
        .tag(serverModelType, "Resources");
    d.field("DefaultMaxValue", &ResourceModel::defaultMaxValue).tag(modelField, "max");
    d.field("DefaultRestorePeriod", &ResourceModel::defaultRestorePeriod)
        .tag(modelField, "increment_seconds");
    d.field("DefaultRestoreDeltaValue", &ResourceModel::defaultRestoreDeltaValue)
        .tag(modelField, "increment");
    d.field("DefaultIncrementalMaxValue", &ResourceModel::defaultIncrementalMaxValue)
        .tag(modelField, "incremental_max");
}

std::shared_ptr<ResourceUserData> ResourceModel::resourceUserData() const {
    // The result is also null if the user data is of another class.
    return std::dynamic_pointer_cast<ResourceUserData>(userData());
}

bool ResourceModel::isAvailable() const {
    auto userData = resourceUserData();
    // Unlimited time counts even when the amount is 0.
    return userData && (userData->isInfinited() || userData->value() > 0);
}

}
