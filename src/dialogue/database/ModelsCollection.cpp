/*
 * Makes game entities from the records of the story and ties them together. of() builds them and
 * numbers the copied links, lackedBy() picks those whose id a manager doesn't have yet, and link()
 * sets the pointers between the ones the manager holds. Entities name each other by text until
 * then, so link() has to run after the manager has received them, and again when more arrive.
 */
#include "dialogue/database/ModelsCollection.h"

#include "dialogue/database/ConversationLink.h"
#include "dialogue/database/ConversationModel.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/Transition.h"

namespace game {

namespace {

// A copy with an id of its own.
template<class T> void add(std::vector<std::shared_ptr<T>>& models, const T& model) {
    // Cloned, so that the record's own object keeps its id when the copy is numbered.
    auto& copy = models.emplace_back(std::static_pointer_cast<T>(model.clone()));
    // Ids count from 1 in the order of the story's quests, separately for each type, so they
    // depend on that order.
    copy->id = int(models.size());
}

}

ModelsCollection ModelsCollection::of(const parlivo::DialogueDatabase& story) {
    ModelsCollection models;
    for (auto& record : story.items) {
        auto& quest = models.questModels.emplace_back(QuestModel::of(*record));
        // The quest is in the list already, hence the -1: the first gets 0.
        quest->sortingNum = int(models.questModels.size()) - 1;
        for (auto& transition : record->outTransitions) add(models.transitions, *transition);
        for (auto& link : record->linkedConversations) add(models.conversationLinks, *link);
    }
    for (auto& record : story.conversations) {
        // An empty title becomes a single space, so the model's name is never empty.
        auto& model = models.conversationModels.emplace_back(
            std::make_shared<ConversationModel>(record->id, record->title.empty() ? " " : record->title));
        model->event_ = record->event_;
    }
    return models;
}

ModelsCollection ModelsCollection::instance() {
    // Each call builds a new collection from what is merged at that moment.
    return of(*DialogueDatabaseController::instance()->masterDatabase());
}

GEModelMap ModelsCollection::lackedBy(const AbstractGEModelManager& manager) const {
    GEModelMap lacked;
    auto add = [&]<class T>(const std::vector<std::shared_ptr<T>>& models) {
        std::vector<std::shared_ptr<T>> news;
        // Only the id is compared, within the same type; other differences don't count. A type
        // with nothing missing gets no entry in the map.
        std::ranges::copy_if(models, std::back_inserter(news),
                             [&](auto& model) { return !manager.getModelById(Type::of<T>(), model->id); });
        if (!news.empty()) lacked.add(news);
    };
    add(questModels);
    add(conversationModels);
    add(conversationLinks);
    add(transitions);
    return lacked;
}

void ModelsCollection::link(const AbstractGEModelManager& manager) {
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    auto quests = manager.getModels<QuestModel>();
    for (auto& quest : quests) {
        // Emptied first, so that linking again doesn't double the entries.
        quest->childTransitions.clear();
        quest->parentTransitions.clear();
        quest->conversationLinks.clear();
        quest->subQuests.clear();
        quest->databaseRecord = story->getQuest(quest->name());
        if (quest->databaseRecord) quest->databaseRecord->link(quest);
    }
    // A loop of its own, since the one above empties subQuests: in a single loop, a parent that
    // comes after its child would lose it again.
    for (auto& quest : quests) {
        auto parent =
            quest->parentQuestName.empty() ? nullptr : manager.getModel<QuestModel>(quest->parentQuestName);
        quest->parentQuest = parent;
        if (parent) parent->subQuests.push_back(quest);
    }
    for (auto& transition : manager.getModels<Transition>()) {
        auto source = manager.getModel<QuestModel>(transition->src);
        auto destination = manager.getModel<QuestModel>(transition->dst);
        transition->sourceQuest = source;
        transition->destinationQuest = destination;
        // The transition keeps whichever end was found, but joins the quests' lists only when both
        // are there.
        if (!source || !destination) continue;
        source->childTransitions.push_back(transition);
        destination->parentTransitions.push_back(transition);
    }
    for (auto& link : manager.getModels<ConversationLink>()) {
        auto quest = manager.getModel<QuestModel>(link->linkedTo);
        link->quest = quest;
        link->conversation = manager.getModel<ConversationModel>(link->conversationId);
        // Only the quest matters for joining its list; whether the conversation was found isn't
        // asked here.
        if (quest) quest->conversationLinks.push_back(link);
    }
}

}
