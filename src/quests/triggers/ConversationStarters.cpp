#include "quests/triggers/ConversationStarters.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"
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

bool RestartConversationOnLoad::checkCondition() {
    return !DialogueLua::getVariable(ParlivoController::brokenTitle).empty();
}

void RestartConversationOnLoad::execute() {
    DebugConsole::log("Restarting conversation " + DialogueLua::getVariable(ParlivoController::brokenTitle));
    DialogueManager::restartBrokenConversation({this, [this] { finishExecute(); }});
}

}
