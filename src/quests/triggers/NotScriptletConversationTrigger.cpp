/*
 * Puts its conversation into the queue of the scene instead of starting it, and tells the queue
 * whether it opens with a line. The condition is tested on the event and again when the turn
 * comes.
 */
#include "quests/triggers/NotScriptletConversationTrigger.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/sequencer/SequencerCommandParser.h"
#include "quests/triggers/ConversationQueue.h"

namespace game {

namespace {

// What people do meanwhile may stand before it.
bool leadsToLine(const parlivo::Conversation& talk, const parlivo::DialogueEntry& from, int steps = 8) {
    // Every branch must reach a text. For start, silent entry, line, the silent one is entered
    // with 7 steps left and its link finds the text. Running out of steps gives false, which also
    // ends circles; an entry without links gives true.
    return steps && std::ranges::all_of(from.outgoingLinks, [&](auto& link) {
               auto entry = talk.getDialogueEntry(link.destinationDialogueID);
               if (!entry || !entry->subtitleText().empty()) return bool(entry);
               bool isMeanwhile = std::ranges::all_of(SequencerCommandParser::parse(entry->sequence()),
                                                      &SequencerCommandInfo::durationEntries);
               return isMeanwhile && leadsToLine(talk, *entry, steps - 1);
           });
}

bool beginsWithLine(const std::string& title) {
    auto talk = DialogueDatabaseController::instance()->masterDatabase()->getConversation(title);
    auto start = talk ? talk->getDialogueEntry(parlivo::DialogueEntry::startId) : nullptr;
    return start && leadsToLine(*talk, *start);
}

}

// It waits for its turn; until then the quest may have gone on.
void NotScriptletConversationTrigger::tryStart() {
    auto queue = S::di<ConversationQueue>();
    // Without a queue nothing is marked as fired, so a later event can try again.
    if (fired_ || !queue || !checkCondition()) return;
    // Set on queueing, not on playing, so that further events cannot queue it twice while it
    // waits.
    fired_ = true;
    queue->add({this,
                [this] {
                    if (checkCondition()) startConversation();
                }},
               beginsWithLine(conversation));
}

void NotScriptletConversationTrigger::startConversation() {
    if (skipIfNoValidEntries && !DialogueManager::conversationHasValidEntry(conversation)) return;
    DialogueManager::startConversation(conversation);
}

}
