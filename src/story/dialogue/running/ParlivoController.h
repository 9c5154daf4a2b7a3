// Runs the story's conversations. Others reach it through DialogueManager. It outlives scenes; what it needs of one is
// looked up when a conversation starts.
//
// While one runs, the people of the island don't idle, the player doesn't move the camera, and nothing of the player's
// data is saved: all that happens is written at its end, at once. A change of scene in its middle is like a kill: it counts
// as never begun.
#pragma once

#include "core/ports/IDialogueController.h"
#include "core/registry/Singleton.h"
#include "story/dialogue/lines/DisplaySettings.h"
#include "story/dialogue/lines/IDialogueUI.h"
#include "story/dialogue/ports/IDelayedSaveManager.h"
#include "story/dialogue/running/IConversationController.h"

namespace game {

class ParlivoController : public Singleton<ParlivoController>, public IDialogueController {
public:
    DisplaySettings displaySettings;

    Event<std::shared_ptr<IConversationController>> conversationEndedEvent; // with the one that ended
    Event<std::shared_ptr<Subtitle>> entrySpokenEvent;
    Event<> languageChanged; // all texts of the present line and its answers have changed in place

    bool isConversationActive() const override { return bool(conversation_.controller); }
    std::shared_ptr<IConversationController> conversationController() const {
        return conversation_.controller;
    }
    const std::string& lastConversationStarted() const { return lastConversationStarted_; }
    Ref<IDialogueUI> dialogueUI();

    bool conversationHasValidEntry(const std::string& title) const; // changes nothing
    // `ended` is called once, also when the start is refused.
    void startConversation(const std::string& title, Action<> ended, int initialDialogueEntryId);
    void stopConversation();  // it ends here
    void abortConversation(); // as if it had never begun; `ended` isn't called

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<ParlivoController>&);

private:
    // What a running conversation holds; it lets go of all at once.
    struct Conversation {
        std::shared_ptr<IConversationController> controller;
        Action<> ended;
        Ref<IDelayedSaveManager> saveManager;
        Lock saves, idleLife, camera;
    };

    bool prepare(const std::string& title, int initialDialogueEntryId);
    void start();
    void begin(); // once nobody idles any more
    void onConversationEnded();
    Conversation release();
    void onLocalize();
    template<class T> void need();

    Conversation conversation_;
    std::string lastConversationStarted_;
};

}
