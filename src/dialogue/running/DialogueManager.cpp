/*
 * Answers questions about the running conversation by asking the ParlivoController's present
 * controller, and hands remarks and observers on to it. The questions about the conversation pass
 * a missing link on as null, while the calls that start or watch something need the instance to
 * exist.
 */
#include "dialogue/running/DialogueManager.h"

#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"

namespace game {

std::shared_ptr<IConversationController> DialogueManager::conversationController() {
    return instance() ? instance()->conversationController() : nullptr;
}

std::shared_ptr<ConversationState> DialogueManager::currentConversationState() {
    auto controller = conversationController();
    return controller ? controller->state() : nullptr;
}

void DialogueManager::bark(const std::string& title, Ref<SceneNode> speaker, Ref<SceneNode> listener,
                           std::shared_ptr<BarkHistory> history) {
    instance()->startSteplet(
        BarkController::bark(title, std::move(speaker), std::move(listener), std::move(history)));
}

namespace {

// Adding and removing both build their expression here, since an observer is found again by this
// very text.
std::string stateOf(const std::string& questName) {
    return "Item[\"" + DialogueLua::stringToTableIndex(questName) + "\"].State";
}

}

// The watcher delivers the state as text. The lambda turns it into a QuestState and puts the
// quest's name in place of the expression.
void DialogueManager::addQuestStateObserver(const std::string& questName, LuaWatchFrequency frequency,
                                            Action<std::string, QuestState> stateChanged) {
    addLuaObserver(stateOf(questName), frequency,
                   [questName, stateChanged](const std::string&, const std::string& state) {
                       stateChanged(questName, QuestLog::stringToState(state));
                   });
}

// Removal goes by expression alone, because the lambda made above is known to no caller.
void DialogueManager::removeQuestStateObservers(const std::string& questName) {
    instance()->luaWatchers.removeObservers(stateOf(questName));
}

// Null without a controller, and also with one that has no actor, such as the
// MockConversationController.
Ref<SceneNode> DialogueManager::currentActor() {
    auto controller = conversationController();
    auto info = controller ? controller->actorInfo() : nullptr;
    return info ? info->transform : nullptr;
}
Ref<SceneNode> DialogueManager::currentConversant() {
    auto controller = conversationController();
    auto info = controller ? controller->conversantInfo() : nullptr;
    return info ? info->transform : nullptr;
}

Ref<ConversationView> DialogueManager::conversationView() {
    auto controller = conversationController();
    return controller ? controller->conversationView() : Ref<ConversationView>();
}

}
