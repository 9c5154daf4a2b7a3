// Makes the records of a script: who speaks, the day, its quests, what is remembered, and all conversations.
//
// What else a conversation's head says stands in fields of its record:
//   Description  the script: "day_1.talk"
//   Kind         "Talk" or "Bark"
//   Quest State  when a talk is played, of the quest `questName`: "Active", "Success" (paid) or "FinalState" (built)
//   Condition    of a bark, in Lua: how far the quests must be
//   Event        what a bark follows: "loss", "win", "close win", "3 losses", "leaving", "8 hours", "3 days"
//   Place        where a bark happens: a thing of the island, or "site" for wherever something is being built
//   By Night     "True" for a bark that happens only then, "False" for one that needs daylight
// and of a quest: Title, Description (each also in Russian), After (the quest before it), WaitTarget (the thing
// that it builds), States (divided by commas), Picture, Completion Time (seconds).
#pragma once

#include "dialogue/database/DialogueDatabase.h"
#include "dialogue/script/ConversationBuilder.h"

namespace game {

class DayBuilder {
public:
    using Texts = ConversationBuilder::Texts;

    static void build(StoryScript script, const Texts& russian, std::vector<StoryScript::Problem>& problems,
                      parlivo::DialogueDatabase& database);
};

}
