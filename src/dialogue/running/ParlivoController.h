// Runs the story's conversations, which DialogueManager alone starts. It outlives scenes; what it needs of one is
// looked up when a conversation starts.
//
// While one runs, the people of the island don't idle, the player doesn't move the camera, and nothing of the player's
// data is saved: all that happens is written at its end, at once. A change of scene in its middle is like a kill: it counts
// as never begun, and starts anew at the next visit.
#pragma once

#include "core/ports/IDialogueController.h"
#include "core/registry/Singleton.h"
#include "dialogue/LuaWatchers.h"
#include "dialogue/lines/DisplaySettings.h"
#include "dialogue/lines/IDialogueUI.h"
#include "dialogue/running/ConversationModel.h"
#include "dialogue/running/IConversationController.h"
#include "engine/base/Lock.h"

namespace game {

class Sequencer;

class ParlivoController : public Singleton<ParlivoController>, public IDialogueController {
public:
    static constexpr const char *brokenTitle = "dialogueBrokenTitle", *brokenId = "dialogueBrokenID";

    DisplaySettings displaySettings;
    LuaWatchers luaWatchers;

    Event<std::shared_ptr<IConversationController>> conversationEndedEvent; // with the one that ended
    Event<std::shared_ptr<Subtitle>> entrySpokenEvent;
    Event<> languageChanged; // all texts of the present line and its answers have changed in place

    bool isConversationActive() const override { return bool(conversation_.controller); }
    std::shared_ptr<IConversationController> conversationController() const {
        return conversation_.controller;
    }
    const std::string& lastConversationStarted() const { return lastConversationStarted_; }
    int64_t lastConversationStartedTime() const { return lastConversationStartedTime_; } // in Unix seconds
    Ref<IDialogueUI> dialogueUI();

    bool conversationHasValidEntry(const std::string& title) const;        // changes nothing
    parlivo::ConversationModel::IsDialogueEntryValid isDialogueEntryValid; // another condition, for all lines

    void stopConversation();  // it ends here
    void abortConversation(); // as if it had never begun; `ended` isn't called

    void onConversationTimeout(); // the player took too long to answer

    // Beside any conversation. It closes itself at its end.
    Ref<Sequencer> playSequence(const std::string& sequence, Ref<SceneNode> speaker = {},
                                Ref<SceneNode> listener = {}, bool informParticipants = false);
    // "pic=3" is the mood that somebody has from now on in lines that say none; "default" ends that.
    void setPortrait(const std::string& actorName, const std::string& portraitName);

    void pause(); // the whole game stands still
    void unpause();

    // What scripts write into their variable "Alert".
    void checkAlerts();
    void showAlert(const std::string& message, std::optional<float> duration = {});

    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<ParlivoController>&);

private:
    friend class DialogueManager;

    // What a running conversation holds; it lets go of all at once.
    struct Conversation {
        std::shared_ptr<IConversationController> controller;
        Action<> ended;
        Ref<Sequencer> sequencer;
        std::optional<DisplaySettings> originalSettings; // while those of a conversant count
        Ref<SceneNode> ownUI;                            // that a conversant has brought
        Lock changes, idleLife, camera;
    };

    // The nodes of those who talk get messages about it, and the conversant's may bring settings along (Overrides.h).
    void startConversation(const std::string& title, Action<> ended, int initialDialogueEntryId,
                           Ref<SceneNode> actor = {}, Ref<SceneNode> conversant = {});
    bool restartBrokenConversation(Action<> ended);
    bool prepare(const std::string& title, int initialDialogueEntryId, Ref<SceneNode> actor,
                 Ref<SceneNode> conversant);
    bool isInThisScene(const std::string& title) const;
    void applyOverrides(const Ref<SceneNode>& conversant);
    Ref<SceneNode> actorNode() const; // its own where nobody stands
    void tellAll(const std::string& message) const;
    void start();
    void begin(); // once nobody idles any more
    void onConversationEnded();
    Conversation release();
    void onEntrySpoken(const std::shared_ptr<Subtitle>& subtitle);
    Ref<Sequencer> newSequencer();
    Steplet watchAlerts();
    void onLocalize();
    template<class T> void need();

    Conversation conversation_;
    std::string lastConversationStarted_;
    std::string justRestarted_; // a broken one that has been told to its end, and no other since
    int64_t lastConversationStartedTime_ = 0;
    Lock pause_;
};

}
