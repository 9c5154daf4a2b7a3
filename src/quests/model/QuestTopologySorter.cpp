/*
 * Walks depth first from the quests without a parent and appends a quest once its destinations are
 * done.
 */
#include "quests/model/QuestTopologySorter.h"

#include "core/log/DebugConsole.h"
#include "dialogue/database/QuestModel.h"

namespace game {

QuestTopologySorter::QuestTopologySorter(const parlivo::DialogueDatabase& database) {
    // Backwards, as black_ is read from its end: of two unconnected roots the earlier one in the
    // database then comes first.
    for (auto record = database.items.rbegin(); record != database.items.rend(); ++record)
        if ((*record)->parentQuestName.empty()) visit((*record)->questModel.lock());
}

void QuestTopologySorter::visit(const Quest& quest) {
    if (!quest || visited_.contains(quest)) return;
    // Still on the way means that the path has come back to it. For A to B to A the second A is
    // dropped, and black_ becomes B, A.
    if (!onTheWay_.insert(quest).second)
        return DebugConsole::log("Cycle found in Quest " + quest->name() + "!", LogType::Warning);
    for (auto& transition : quest->childTransitions) visit(transition->destinationQuest.lock());
    onTheWay_.erase(quest);
    black_.push_back(quest);
    visited_.insert(quest);
}

}
