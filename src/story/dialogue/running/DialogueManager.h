// The way to the conversations for all code.
//
//   DialogueManager::startConversation("dear_nora", {this, &Quest::onTalked});
//
// At most one conversation runs at a time, beside any number of talks in bubbles. All of it is done by the one
// ParlivoController, which is made when first needed.
#pragma once

#include "story/dialogue/running/ConversationView.h"
#include "story/dialogue/running/ParlivoController.h"

namespace game {

class DialogueManager {
public:
    static Ref<ParlivoController> instance() {
        return ParlivoController::instance();
    } // absent at the very end

    static Ref<IDialogueUI> dialogueUI() { return instance()->dialogueUI(); }
    static DisplaySettings& displaySettings() { return instance()->displaySettings; }
    static bool isConversationActive() { return instance() && instance()->isConversationActive(); }
    static std::shared_ptr<IConversationController> conversationController();
    static std::shared_ptr<ConversationState> currentConversationState();
    static Ref<ConversationView> conversationView();

    // Whether it could start now. Changes nothing.
    static bool conversationHasValidEntry(const std::string& title) {
        return instance()->conversationHasValidEntry(title);
    }
    // `ended` is called once, also when the start is refused, but not when the scene changes in its middle.
    static void startConversation(const std::string& title, Action<> ended = {},
                                  int initialDialogueEntryId = -1) {
        instance()->startConversation(title, std::move(ended), initialDialogueEntryId);
    }
    static void stopConversation() { instance()->stopConversation(); }

    static Ref<Sequencer> playSequence(const std::string& sequence) {
        return instance()->playSequence(sequence);
    }
    static void showAlert(const std::string& message, std::optional<float> duration = {}) {
        instance()->showAlert(message, duration);
    }
};

}
