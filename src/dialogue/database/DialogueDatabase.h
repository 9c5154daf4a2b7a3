// The content of the story: who speaks, quests, places, variables and conversations. The packer makes one of each day's
// script; DialogueDatabaseController joins them to one while the game runs.
//
// Look-ups go through the lists, and the first match counts; a miss is null.
#pragma once

#include "dialogue/database/Actor.h"
#include "dialogue/database/Conversation.h"
#include "dialogue/database/Location.h"
#include "dialogue/database/Quest.h"
#include "dialogue/database/Variable.h"
#include "engine/assets/Assetlet.h"
#include "engine/base/Colour.h"

namespace game::parlivo {

enum class CharacterType { PC, NPC };

struct EmphasisSetting {
    Colour color = {0, 0, 0, 0};
    bool bold = false, italic = false, underline = false;

    bool isEmpty() const;
    static void describe(Describe<EmphasisSetting>&);
};

struct FocusGroup {
    int id = 0;
    Colour color;
    std::string name;
    bool overrideQuests = false;
    static void describe(Describe<FocusGroup>&);
};

class DialogueDatabase : public Assetlet {
public:
    static constexpr const char* invalidEntrytag = "invalid_entrytag";
    template<class T> using List = std::vector<std::shared_ptr<T>>;

    std::string version, author, description;
    std::string globalUserScript; // Lua, run once when the database is read
    std::array<EmphasisSetting, 4> emphasisSettings;
    List<Actor> actors;
    List<Quest> items;
    List<Location> locations;
    List<Variable> variables;
    List<Conversation> conversations;
    std::vector<FocusGroup> focusGroups;
    std::vector<std::string> databaseTags;
    int maxKnownConversationId = 0; // the last that was given to a conversation whose own was taken

    std::shared_ptr<Actor> getActor(const std::string& name) const;
    std::shared_ptr<Actor> getActor(int id) const;
    std::shared_ptr<Quest> getQuest(const std::string& name) const;
    std::shared_ptr<Quest> getQuest(int id) const;
    std::shared_ptr<Location> getLocation(const std::string& name) const;
    std::shared_ptr<Location> getLocation(int id) const;
    std::shared_ptr<Variable> getVariable(const std::string& name) const;
    std::shared_ptr<Variable> getVariable(int id) const;
    std::shared_ptr<Conversation> getConversation(const std::string& title) const;
    std::shared_ptr<Conversation> getConversation(int id) const; // through an index; the last of an id counts
    std::shared_ptr<DialogueEntry> getDialogueEntry(int conversationId, int entryId) const;
    std::shared_ptr<DialogueEntry> getDialogueEntry(const Link& link) const; // where it leads

    bool isPlayer(const std::string& actorName) const;
    CharacterType getCharacterType(int actorId) const;
    // What sounds and logs call a line: "dear_nora_400".
    std::string getEntrytag(int conversationId, int entryId) const;

    // Takes over what this one lacks; a record whose name is there already is left out.
    void add(const DialogueDatabase& other);
    // Gives it another id if its own is taken.
    void addConversation(std::shared_ptr<Conversation> conversation);
    void removeQuests(const std::set<std::string>& names);
    void removeConversations(const std::set<std::string>& titles);
    void deleteEmptyFields();
    void fillConversationsMap() const; // after the list was changed by hand

    void onLoaded() override;
    static void describe(Describe<DialogueDatabase>&);

private:
    void moveToFreeId(Conversation& conversation);

    mutable std::unordered_map<int, std::shared_ptr<Conversation>> conversationsMap_;
    mutable size_t indexed_ = 0; // so many of the list are in the map
};

}
