/*
 * Hands the quest named in the first argument to the quest controller, to be paid for or given up.
 * Both commands end at once, even without a controller or when makeQuest returns false.
 */
#include "quests/commands/QuestCommands.h"

#include "core/registry/ComponentProvider.h"
#include "quests/model/BaseQuestController.h"

namespace game {

DESCRIBE(SequencerCommandMakeQuest) { d.base<SequencerCommand>(); }
DESCRIBE(SequencerCommandAbandonQuest) { d.base<SequencerCommand>(); }

void SequencerCommandMakeQuest::play(const Value&) {
    if (auto quests = D::i<BaseQuestController>()) quests->makeQuest(getParameter(0));
    stop();
}

void SequencerCommandAbandonQuest::play(const Value&) {
    if (auto quests = D::i<BaseQuestController>()) quests->abandonQuest(getParameter(0));
    stop();
}

}
