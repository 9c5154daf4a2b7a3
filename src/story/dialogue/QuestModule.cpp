/*
 * Registers the quest models and their user data as entity types, and leaves loading and saving
 * them to a QuestModelsProvider made on request.
 */
#include "story/dialogue/QuestModule.h"

#include "story/dialogue/QuestModel.h"
#include "story/dialogue/QuestModelsProvider.h"

namespace game {

DESCRIBE(QuestModule) { d.base<GEModule>().creates<GEModule>(); }

GEModule::Types QuestModule::modelTypes() const {
    return {{&Type::of<QuestModel>(), &Type::of<QuestModelUserData>()}};
}

std::shared_ptr<AbstractModelProvider> QuestModule::createModelProvider() const {
    return std::make_shared<QuestModelsProvider>();
}

}
