/*
 * Walks the talks and their entries in the order of the database and picks the postcards whose
 * conditions hold at the moment of the call.
 */
#include "dialogue/ui/screen/StoryLetters.h"

#include "dialogue/Lua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/lines/FormattedText.h"

namespace game {

std::vector<StoryLetter> StoryLetter::all() {
    auto story = DialogueDatabaseController::instance()->masterDatabase();
    std::vector<StoryLetter> letters;
    for (auto& talk : story->conversations) {
        // A talk without a quest always counts, one with a quest as soon as that has left
        // Unassigned.
        if (!talk->questName.empty() && QuestLog::getQuestState(talk->questName) == QuestState::Unassigned)
            continue;
        for (auto& entry : talk->dialogueEntries) {
            if (!entry->customView || !Lua::isTrue(entry->conditionsString)) continue;
            std::string picture = parlivo::Field::lookupValue(entry->fields, "Picture");
            // Of several entries with the same picture the first one gives the text.
            if (std::ranges::find(letters, picture, &StoryLetter::picture) == letters.end())
                letters.push_back({picture, FormattedText::parse(entry->subtitleText()).text});
        }
    }
    return letters;
}

}
