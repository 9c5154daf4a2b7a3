/*
 * Turns the story's quests into quest models, through a function that it hands to a
 * ShippedModelsProvider.
 */
#include "story/dialogue/database/QuestModule.h"

#include "data/providers/ShippedModelsProvider.h"
#include "story/dialogue/database/QuestModel.h"
#include "story/dialogue/database/StoryQuests.h"

namespace game {

DESCRIBE(QuestModule) { d.base<GEModule>().creates<GEModule>(); }

GEModule::Types QuestModule::modelTypes() const {
    return {{&Type::of<QuestModel>(), &Type::of<QuestModelUserData>()}};
}

std::shared_ptr<AbstractModelProvider> QuestModule::createModelProvider() const {
    return std::make_shared<ShippedModelsProvider>(Type::of<QuestModel>(), [] {
        std::vector<std::shared_ptr<QuestModel>> quests;
        for (auto& quest : StoryQuests::instance()->quests) {
            // Id and sortingNum both come from the place in the list: the third quest gets id 3
            // and sortingNum 2. Inserting or moving a quest therefore shifts the ids of others.
            auto model = std::make_shared<QuestModel>(int(quests.size()) + 1, quest.name);
            model->baseRequiredStars = quest.stars;
            model->sortingNum = int(quests.size());
            quests.push_back(model);
        }
        ModelMap models;
        models.add(quests);
        return models;
    });
}

}
