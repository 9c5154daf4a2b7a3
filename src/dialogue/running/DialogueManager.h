// The way to the conversations for all code.
//
//   DialogueManager::startConversation("dear_nora", {this, &Quest::onTalked});
//
// At most one conversation runs at a time, beside any number of talks in bubbles. All of it is done by the one
// ParlivoController, which is made when first needed.
#pragma once

#include "dialogue/running/BarkController.h"
#include "dialogue/running/ConversationView.h"
#include "dialogue/running/ParlivoController.h"

namespace game {

class DialogueManager {
public:
    // Absent at the very end.
    static Ref<ParlivoController> instance() { return ParlivoController::instance(); }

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
    static void startConversation(const std::string& title, Ref<SceneNode> actor, Ref<SceneNode> conversant) {
        instance()->startConversation(title, {}, -1, std::move(actor), std::move(conversant));
    }
    // One that was broken off. False when there is none.
    static bool restartBrokenConversation(Action<> ended = {}) {
        return instance()->restartBrokenConversation(std::move(ended));
    }
    static void stopConversation() { instance()->stopConversation(); }

    static Ref<Sequencer> playSequence(const std::string& sequence) {
        return instance()->playSequence(sequence);
    }
    static void stopSequence(const Ref<Sequencer>& sequencer) {
        if (sequencer) sequencer->close();
    }
    // A single remark, in the speaker's own bubble.
    static void bark(const std::string& title, Ref<SceneNode> speaker, Ref<SceneNode> listener = {},
                     std::shared_ptr<BarkHistory> history = {});

    static void pause() { instance()->pause(); }
    static void unpause() { instance()->unpause(); }
    static void setPortrait(const std::string& actorName, const std::string& portraitName) {
        instance()->setPortrait(actorName, portraitName);
    }
    // Who talks, where they stand.
    static Ref<SceneNode> currentActor();
    static Ref<SceneNode> currentConversant();

    // `luaChanged` hears the expression and its new value.
    static void addLuaObserver(const std::string& luaExpression, LuaWatchFrequency frequency,
                               LuaWatchers::LuaChanged luaChanged) {
        instance()->luaWatchers.addObserver(luaExpression, frequency, std::move(luaChanged));
    }
    static void removeLuaObserver(const std::string& luaExpression, LuaWatchFrequency frequency,
                                  const LuaWatchers::LuaChanged& luaChanged) {
        instance()->luaWatchers.removeObserver(luaExpression, frequency, luaChanged);
    }

    // `stateChanged` hears the quest's name and its new state, whoever has changed it.
    static void addQuestStateObserver(const std::string& questName, LuaWatchFrequency frequency,
                                      Action<std::string, QuestState> stateChanged);
    static void removeQuestStateObservers(const std::string& questName);

    static void checkAlerts() { instance()->checkAlerts(); }
    static void showAlert(const std::string& message, std::optional<float> duration = {}) {
        instance()->showAlert(message, duration);
    }
};

}
