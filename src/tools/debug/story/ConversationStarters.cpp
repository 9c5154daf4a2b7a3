/*
 * Two tools that begin a conversation by its typed title. ConversationStarter goes through
 * activateTool, looks the title up in the database and closes the menu around it.
 * DebugToolStartConversation hooks its button up in init and passes the text straight to the
 * DialogueManager.
 */
#include "tools/debug/story/ConversationStarters.h"

#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/running/DialogueManager.h"
#include "tools/debug/DebugToolsProvider.h"

namespace game {

DESCRIBE(ConversationStarter) {
    d.base<BaseDebugTool>();
    d.field("textInputField", &ConversationStarter::textInputField);
    d.call("StartConversation", &ConversationStarter::startConversation);
}
DESCRIBE(DebugToolStartConversation) {
    d.base<BaseDebugComponent>();
    d.field("conversationName", &DebugToolStartConversation::conversationName);
    d.field("button", &DebugToolStartConversation::button);
}

void ConversationStarter::startConversation() {
    activateTool({this, &ConversationStarter::startConversationAction});
}

void ConversationStarter::startConversationAction() {
    const std::string& title = textInputField->text();
    // An unknown title returns before the menu is closed and the action completed, so the field
    // stays open for another try.
    if (!DialogueDatabaseController::instance()->masterDatabase()->getConversation(title)) return;
    DialogueManager::startConversation(title);
    if (auto menus = node()->inParents<DebugToolsProvider>()) menus->onCloseMenu();
    completeAction();
}

void DebugToolStartConversation::init() {
    BaseDebugComponent::init();
    button->onClick.add({this, &DebugToolStartConversation::startConversation});
}

void DebugToolStartConversation::startConversation() {
    DialogueManager::startConversation(conversationName->text());
}

}
