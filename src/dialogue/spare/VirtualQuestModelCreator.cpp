/*
 * Adds quests that exist only by name to the models of the running game. It finds the lowest id in
 * use, makes a model for each unknown name below it, and hands them over together.
 */
#include "dialogue/spare/VirtualQuestModelCreator.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/CommonGEManager.h"
#include "dialogue/database/QuestModel.h"

namespace game {

DESCRIBE(VirtualQuestModelCreator) {
    d.base<Scriptlet>();
    d.field("questNames", &VirtualQuestModelCreator::questNames);
}

void VirtualQuestModelCreator::onStart() {
    auto manager = D::i<AbstractGEManager>().as<CommonGEManager>();
    if (!manager) return;
    int id = 0; // those of the story are above 0
    // Starting from 0, ids of 5 and -2 give -2, so the first new quest gets -3.
    for (auto& quest : manager->getModelManager()->getModels<QuestModel>()) id = std::min(id, quest->id);
    std::vector<std::shared_ptr<QuestModel>> news;
    for (auto& name : questNames) {
        // A quest that the manager already knows is left untouched.
        if (name.empty() || manager->getModelManager()->getModel<QuestModel>(name)) continue;
        auto quest = news.emplace_back(std::make_shared<QuestModel>(--id, name));
        quest->focusGroups.clear();
        quest->seasonId = -1;
        quest->baseRequiredStars = 0;
    }
    GEModelMap models;
    models.add(news);
    if (!news.empty()) manager->addOrUpdateModels(models);
}

}
