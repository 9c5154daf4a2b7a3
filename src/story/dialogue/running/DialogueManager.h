// The way to the conversations for all code.
//
//   DialogueManager::startConversation("dear_nora", {this, &Quest::onTalked});
//
// At most one conversation runs at a time, beside any number of talks in bubbles. All of it is done by the one
// ParlivoController, which outlives scenes; it is made when first needed.
#pragma once

#include "story/dialogue/lines/DisplaySettings.h"
#include "story/dialogue/lines/IDialogueUI.h"
#include "story/dialogue/running/IConversationController.h"

namespace game {

class ParlivoController;
class Sequencer;

class DialogueManager {
public:
    static Ref<ParlivoController> instance(); // absent while the program quits
    static bool hasInstance();

    static Ref<IDialogueUI> dialogueUI();
    static DisplaySettings& displaySettings();
    static bool isConversationActive();
    static std::shared_ptr<ConversationState> currentConversationState();
    static const std::string& lastConversationStarted();
    static std::shared_ptr<IConversationController> conversationController();
    static Ref<ConversationView> conversationView();

    // Whether it could start now. Changes nothing.
    static bool conversationHasValidEntry(const std::string& title);
    // `ended` is called once, also when the start is refused.
    static void startConversation(const std::string& title, Action<> ended = {},
                                  int initialDialogueEntryId = -1);
    static void stopConversation();

    static void showAlert(const std::string& message, std::optional<float> duration = {});
    static std::string getLocalizedText(const std::string& text);
    static Ref<Sequencer> playSequence(const std::string& sequence, Ref<SceneNode> speaker = {},
                                       Ref<SceneNode> listener = {});
    static void stopSequence(Ref<Sequencer> sequencer);
    static void pause();
    static void unpause();
        const std::string& message); // for the watch over hanging lines
};

}
