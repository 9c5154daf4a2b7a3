/*
 * Creates level data for each level, lets the base class load, and only then sets each resource to
 * its maximum and makes it infinite for a day. The resources come last so that the base load can't
 * replace their values.
 */
#include "tools/spare/Match3EditorGEUserDataManager.h"

#include "core/steplets/TimeUtils.h"
#include "data/resources/ResourceUserData.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"

namespace game::editor {

void Match3EditorGEUserDataManager::load() {
    for (auto& level : models_->getModels<LvlModel>()) GEUserData::create(Type::of<LvlUserData>(), *level);
    MockGEUserDataManager::load();
    int64_t tomorrow = TimeUtils::getUnixTimeStamp() + TimeUtils::daySeconds;
    for (auto& resource : models_->getModels<ResourceModel>()) {
        auto userData = resource->resourceUserData();
        userData->setIntValue(ResourceUserData::valueFieldName, {.value = userData->maxValue()}, 0, false,
                              true);
        userData->setIntValue(ResourceUserData::infiniteUntilFieldName, {.value = tomorrow}, 0, false, true);
    }
}

}
