#include "dialogue/database/ConversationLink.h"

namespace game {

DESCRIBE(ConversationLink) {
    d.base<DialogueModel>().creates<BaseModel>().creates<GEModel, int, std::string>();
    d.field("conversationId", &ConversationLink::conversationId)
        .tag(modelField, ConversationLink::conversationIdName);
    d.field("linkedTo", &ConversationLink::linkedTo).tag(modelField, ConversationLink::linkedToName);
    d.field("questState", &ConversationLink::questState).tag(modelField, ConversationLink::questStateName);
}

bool ConversationLink::areValuesEqual(const DialogueModel& other) const {
    auto* link = dynamic_cast<const ConversationLink*>(&other);
    return link && link->conversationId == conversationId && link->linkedTo == linkedTo;
}

}
