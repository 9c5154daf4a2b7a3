// Where a conversation stands: what is said now, and what may follow.
#pragma once

#include "dialogue/lines/Response.h"
#include "dialogue/lines/Subtitle.h"

namespace game {

struct ConversationState {
    using Responses = std::vector<std::shared_ptr<Response>>;

    std::shared_ptr<Subtitle> subtitle;
    Responses npcResponses, pcResponses;
    bool isGroup = false;

    bool hasNPCResponse() const { return !npcResponses.empty(); }
    bool hasPCResponses() const { return !pcResponses.empty(); }
    bool hasAnyResponses() const { return hasNPCResponse() || hasPCResponses(); }
    std::shared_ptr<Response> firstNPCResponse() const {
        return hasNPCResponse() ? npcResponses[0] : nullptr;
    }
    // The only answer, which needs no choice.
    std::shared_ptr<Response> pcAutoResponse() const {
        return pcResponses.size() == 1 && !pcResponses[0]->formattedText.forceMenu ? pcResponses[0] : nullptr;
    }
    bool hasPCAutoResponse() const { return pcAutoResponse() != nullptr; }
};

}
