// Runs the story's conversations: the one that the player follows, and those in bubbles. Others reach it through
// DialogueManager. What it holds of a scene is looked up anew after each load.
#pragma once

#include "core/ports/IDialogueController.h"
#include "engine/base/OrderedMap.h"
#include "story/dialogue/running/DialogueManager.h"

namespace game {

class IBarkConversationController;

class ParlivoController : public Scriptlet, public IDialogueController {
public:
    DisplaySettings displaySettings;

    Event<std::shared_ptr<IConversationController>> conversationEndedEvent; // with the one that ended
    Event<std::shared_ptr<Subtitle>> entrySpokenEvent;
    Event<> languageChanged;

    bool isConversationActive() const override;

    // In bubbles. The first actor speaks the first line; the others come along.
    void startBarkConversation(const std::string& title, const std::string& actorName,
                               const std::vector<std::string>& additionalActorsNames = {},
                               int initialDialogueEntryId = -1, bool startedByUser = false);
    bool tryInterruptBarkConversation(const std::string& characterName);
    void pauseAllBarkConversations();
    void resumeAllBarkConversations();
    void stopAllBarkConversations();

    static void describe(Describe<ParlivoController>&);
};

}
