/*
 * Walks through the lines of a bark from the first entry, breadth first, and collects the actors
 * in the order in which they turn up. A line whose conditions fail isn't followed any further, so
 * those behind it count only if another link leads there.
 */
#include "lobby/life/BarkCast.h"

#include "dialogue/Lua.h"
#include "dialogue/database/DialogueDatabase.h"
#include "lobby/objects/CustomConditions.h"

namespace game {

BarkCast::BarkCast(const parlivo::DialogueDatabase& story, const parlivo::Conversation& bark) {
    std::set<int> seen;
    std::deque<std::shared_ptr<parlivo::DialogueEntry>> open{bark.getFirstDialogueEntry()};
    while (!open.empty()) {
        auto entry = open.front();
        open.pop_front();
        // The id is noted before the conditions are checked, so each entry is looked at once and
        // links in a circle come to an end.
        if (!entry || !seen.insert(entry->id).second || !Lua::isTrue(entry->conditionsString) ||
            !CustomConditions::checkCondition(entry->customConditionsString, true, bark.title))
            continue;
        // The start entry names no actor, though its text still counts for isSpoken.
        auto actor =
            entry->id == parlivo::DialogueEntry::startId ? nullptr : story.getActor(entry->actorID());
        if (actor && !actor->isPlayer() && std::ranges::find(names, actor->name) == names.end())
            names.push_back(actor->name);
        isSpoken |= !entry->dialogueText().empty();
        for (auto& link : entry->outgoingLinks) open.push_back(story.getDialogueEntry(link));
    }
}

}
