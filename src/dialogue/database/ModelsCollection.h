// The story's game entities, made of the records in its database.
#pragma once

#include "data/entities/AbstractGEModelManager.h"

namespace game {

namespace parlivo {
class DialogueDatabase;
}
class ConversationLink;
class ConversationModel;
class QuestModel;
class Transition;

struct ModelsCollection {
    std::vector<std::shared_ptr<Transition>> transitions;
    std::vector<std::shared_ptr<ConversationLink>> conversationLinks;
    std::vector<std::shared_ptr<ConversationModel>> conversationModels;
    std::vector<std::shared_ptr<QuestModel>> questModels;

    static ModelsCollection of(const parlivo::DialogueDatabase& story);
    static ModelsCollection instance(); // of all days that are there

    GEModelMap lackedBy(const AbstractGEModelManager& manager) const;

    // Once the manager has all of them: what leads where, and which record belongs to a quest.
    static void link(const AbstractGEModelManager& manager);
};

}
