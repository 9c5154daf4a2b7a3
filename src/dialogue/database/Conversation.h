// A conversation: its entries and the links between them. It begins at the entry titled "START".
#pragma once

#include "core/util/Tag.h"
#include "dialogue/database/Asset.h"
#include "dialogue/database/DialogueEntry.h"
#include "dialogue/database/RequiredEventDataNode.h"

namespace game::parlivo {

class Conversation : public Asset {
public:
    std::string nodeColor;
    std::vector<std::shared_ptr<DialogueEntry>> dialogueEntries;
    std::string questName; // the quest that it belongs to, or empty
    std::vector<Tag> tags;
    std::string title, description;
    int actorID = 0, conversantID = 0;
    int trigEvent = 0;            // moments of the author's tool, a bit each
    RequiredEventDataNode event_; // what starts it

    std::shared_ptr<DialogueEntry> getFirstDialogueEntry() const; // null when there is none
    std::shared_ptr<DialogueEntry> getDialogueEntry(int entryId) const;

    void migrateToFields() override;
    void deleteEmptyFields() override;
    static void describe(Describe<Conversation>&);
};

}
