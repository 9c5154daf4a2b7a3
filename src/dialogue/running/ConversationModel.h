// The content of a running conversation: makes of each entry what is said now and what may follow.
#pragma once

#include "dialogue/lines/ConversationState.h"
#include "dialogue/lines/DisplaySettings.h"

namespace game::parlivo {

class ConversationModel {
public:
    using IsDialogueEntryValid = std::function<bool(const DialogueEntry&)>;
    using State = std::shared_ptr<ConversationState>;

    // `initialDialogueEntryId` -1: it begins at its START.
    ConversationModel(Ref<DialogueDatabase> database, const std::string& title,
                      int initialDialogueEntryId = -1, Ref<SceneNode> actor = {},
                      Ref<SceneNode> conversant = {});

    IsDialogueEntryValid isDialogueEntryValid; // another condition, for all entries
    DisplaySettings settings;                  // those for texts and answers count

    const std::string& conversationName() const { return conversationName_; }
    std::shared_ptr<CharacterInfo> actorInfo() const { return actorInfo_; }
    std::shared_ptr<CharacterInfo> conversantInfo() const { return conversantInfo_; }

    bool hasValidEntry() const; // whether there is anything to say now; changes nothing
    // The first time, the conversation begins: its first script runs.
    State firstState();
    // The entry is said now: its script runs. Null for no entry.
    State getState(const std::shared_ptr<DialogueEntry>& entry);
    std::shared_ptr<Subtitle> getSubtitle(
        const std::shared_ptr<DialogueEntry>& entry) const; // changes nothing
    // What may follow, after all that has happened during the line.
    void updateResponses(ConversationState& state);
    // Reads all texts again, in the language that the player has now.
    void updateTexts(ConversationState& state) const;
    // Where an answer leads that the player can't pay.
    std::shared_ptr<DialogueEntry> getAlternativeEntry(const DialogueEntry& answer) const;

    std::shared_ptr<CharacterInfo> getCharacterInfo(int actorId) const;
    void setActorPortrait(const std::string& actorName, int pic); // see CharacterInfo::pic
    void informParticipants(const std::string& message) const;

private:
    using Responses = ConversationState::Responses;
    struct Follow {   // one look at what follows an entry
        bool isProbe; // changes nothing
        Responses npc = {}, pc = {};
        std::set<const DialogueEntry*> visited = {}; // cuts loops

        size_t count() const { return npc.size() + pc.size(); }
    };

    void evaluateLinks(const DialogueEntry& entry, Follow& follow) const;
    void evaluateLinksAtPriority(ConditionPriority priority, const DialogueEntry& entry,
                                 Follow& follow) const;
    void add(const std::shared_ptr<DialogueEntry>& entry, bool isEnabled, Follow& follow) const;
    bool isValid(const DialogueEntry& entry) const;
    bool isTrueOnStage(const DialogueEntry& entry) const;
    FormattedText parse(const std::string& text) const;
    FormattedText responseText(const DialogueEntry& entry) const;

    Ref<DialogueDatabase> database_;
    std::string conversationName_;
    std::shared_ptr<DialogueEntry> firstEntry_;
    State firstState_;
    std::shared_ptr<CharacterInfo> actorInfo_, conversantInfo_;
    mutable std::map<int, std::shared_ptr<CharacterInfo>> characterInfoCache_;
};

}
