/*
 * Follows the links inside one conversation both ways: onward from its start entry, and back from
 * the entries after which it may be over. The way back leaves out the ordinary links of an entry
 * with a price, so `ending` holds for a player without gold, too.
 */
#include "dialogue/script/ConversationWays.h"

namespace game {

// `seen` and all that follows, by what leads where.
static std::set<int> spread(std::set<int> seen, std::map<int, std::vector<int>>& ways) {
    std::vector<int> open(seen.begin(), seen.end());
    while (!open.empty()) {
        int id = open.back();
        open.pop_back();
        for (int next : ways[id])
            if (seen.insert(next).second) open.push_back(next);
    }
    return seen;
}

ConversationWays::ConversationWays(const parlivo::Conversation& conversation, std::set<int> ends) {
    std::map<int, std::vector<int>> onward, back;
    for (auto& entry : conversation.dialogueEntries) {
        auto go = [&](const parlivo::Link& link, bool isFree) {
            if (link.destinationConversationID != conversation.id) return;
            onward[entry->id].push_back(link.destinationDialogueID);
            if (isFree) back[link.destinationDialogueID].push_back(entry->id);
        };
        for (auto& link : entry->outgoingLinks) go(link, !entry->price);
        if (!entry->notEnoughGoldLink.destinationConversationID) continue;
        // Without gold this link is still open, so it counts on the way back. The entry is then no
        // end by itself: a free way must lead on to one.
        go(entry->notEnoughGoldLink, true);
        ends.erase(entry->id);
    }
    reached = spread({parlivo::DialogueEntry::startId}, onward);
    ending = spread(std::move(ends), back);
}

}
