/*
 * Offers the story's quests as models that are built anew on each load, while saving and deleting
 * change nothing here.
 */
#include "story/dialogue/QuestModelsProvider.h"

#include "story/dialogue/QuestModel.h"
#include "story/dialogue/StoryQuests.h"

namespace game {

std::vector<const Type*> QuestModelsProvider::supportedTypes() const { return {&Type::of<QuestModel>()}; }

void QuestModelsProvider::processLoadRequest(const ModelFilters&, LoadingAnswer answer) {
    std::vector<std::shared_ptr<QuestModel>> quests;
    for (auto& quest : StoryQuests::instance()->quests) {
        // The number of models so far gives both values: the third quest gets id 3 and sortingNum
        // 2. Reordering the story's quests therefore changes their ids.
        auto model = std::make_shared<QuestModel>(int(quests.size()) + 1, quest.name);
        model->baseRequiredStars = quest.stars;
        model->sortingNum = int(quests.size());
        quests.push_back(model);
    }
    ModelMap models;
    models.add(quests);
    answer(models);
}

// Reports success without storing anything, since loading reads the story alone.
void QuestModelsProvider::processSaveRequest(const ModelMap&, SavingAnswer answer) { answer(true); }
// Succeeds only when there is nothing to delete.
void QuestModelsProvider::processDeleteRequest(const ModelMap& models, SavingAnswer answer) {
    answer(models.empty());
}

}
