/*
 * Scenario items that test in checkCondition whether a conversation is due and begin it in
 * execute. Both hand finishExecute to DialogueManager as the callback, so the item stays open
 * until that is called. One goes by the state of a named quest, the other by a title kept in a
 * dialogue variable.
 */
#include "quests/triggers/ConversationStarters.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/running/DialogueManager.h"
#include "quests/model/BaseQuestController.h"

namespace game {

DESCRIBE(CommonQuestLogScenarioItem) { d.base<AbstractScenarioItem>(); }
DESCRIBE(StartConversationOnLoad) {
    d.base<CommonQuestLogScenarioItem>();
    d.field("questName", &StartConversationOnLoad::questName);
    d.field("specialConversationTitle", &StartConversationOnLoad::specialConversationTitle);
    d.field("delay", &StartConversationOnLoad::delay);
}
DESCRIBE(RestartConversationOnLoad) { d.base<AbstractScenarioItem>(); }

// A missing quest counts as not payable, and the controller is asked only once the state is
// CanBeDone.
bool CommonQuestLogScenarioItem::canQuestBeDone(const std::shared_ptr<parlivo::Quest>& quest) {
    return quest && QuestLog::getQuestState(quest->name) == QuestState::CanBeDone &&
           D::i<BaseQuestController>()->isAbleToComplete(quest);
}

bool StartConversationOnLoad::checkCondition() {
    return canQuestBeDone(D::i<BaseQuestController>()->getQuest(questName));
}

void StartConversationOnLoad::execute() {
    StepletRunner::instance()->delayedCall({this,
                                            [this] {
                                                DialogueManager::startConversation(
                                                    specialConversationTitle,
                                                    {this, [this] { finishExecute(); }});
                                            }},
                                           delay);
}

// Another device of the player may have heard it to its end, and more.
static bool isPast(const std::string& title) {
    // The codes give the states an order: a conversation linked to a state of code 2 is past when
    // its quest has code 3, but not while it still has 2. A title without a known conversation or
    // quest is not past, so it is restarted.
    auto talk = DialogueDatabaseController::instance()->masterDatabase()->getConversation(title);
    auto quest = talk ? D::i<BaseQuestController>()->getQuest(talk->questName) : nullptr;
    return quest && std::ranges::any_of(quest->linkedConversations, [&](auto& link) {
               return link->conversationId == title &&
                      QuestModelUserData::codeOf(link->questState) <
                          QuestModelUserData::codeOf(QuestLog::getQuestState(quest->name));
           });
}

bool RestartConversationOnLoad::checkCondition() {
    std::string title = DialogueLua::getVariable(ParlivoController::brokenTitle);
    if (title.empty()) return false;
    if (!isPast(title)) return true;
    // The check has a side effect here: it drops the title that is past, so that later starts do
    // not weigh it again.
    DialogueLua::setVariable(ParlivoController::brokenTitle, ScriptNil());
    return false;
}

void RestartConversationOnLoad::execute() {
    DebugConsole::log("Restarting conversation " + DialogueLua::getVariable(ParlivoController::brokenTitle));
    DialogueManager::restartBrokenConversation({this, [this] { finishExecute(); }});
}

}
