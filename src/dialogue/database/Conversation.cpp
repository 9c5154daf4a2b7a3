#include "dialogue/database/Conversation.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Conversation) {
    d.base<Asset>().space("Parlivo");
    d.field("nodeColor", &Conversation::nodeColor);
    d.field("dialogueEntries", &Conversation::dialogueEntries);
    d.field("questName", &Conversation::questName);
    d.field("tags", &Conversation::tags);
    d.field("trigEvent", &Conversation::trigEvent);
    d.field("event", &Conversation::event_);
}

std::shared_ptr<DialogueEntry> Conversation::getFirstDialogueEntry() const {
    auto found = std::ranges::find(dialogueEntries, "START", [](auto& entry) { return entry->title(); });
    return found == dialogueEntries.end() ? nullptr : *found;
}

std::shared_ptr<DialogueEntry> Conversation::getDialogueEntry(int entryId) const {
    auto found = std::ranges::find(dialogueEntries, entryId, [](auto& entry) { return entry->id; });
    return found == dialogueEntries.end() ? nullptr : *found;
}

void Conversation::migrateToFields() {
    Asset::migrateToFields();
    title = Field::lookupValue(fields, "Title");
    description = Field::lookupValue(fields, "Description");
    actorID = Field::lookupInt(fields, "Actor");
    conversantID = Field::lookupInt(fields, "Conversant");
}

void Conversation::deleteEmptyFields() {
    Asset::deleteEmptyFields();
    for (auto& entry : dialogueEntries) Field::deleteEmptyFields(entry->fields);
}

}
