// The ways through a conversation, by the ids of its entries.
#pragma once

#include "dialogue/database/Conversation.h"

namespace game {

struct ConversationWays {
    std::set<int> reached; // from the start
    std::set<int> ending;  // from there the end can be reached, also without any gold

    // `ends`: after which it may be over.
    ConversationWays(const parlivo::Conversation& conversation, std::set<int> ends);
};

}
