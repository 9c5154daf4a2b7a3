#include "dialogue/database/DialogueDatabase.h"

#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(EmphasisSetting) {
    d.space("Parlivo");
    d.field("color", &EmphasisSetting::color);
    d.field("bold", &EmphasisSetting::bold);
    d.field("italic", &EmphasisSetting::italic);
    d.field("underline", &EmphasisSetting::underline);
}
DESCRIBE(FocusGroup) {
    d.space("Parlivo");
    d.field("id", &FocusGroup::id);
    d.field("color", &FocusGroup::color);
    d.field("name", &FocusGroup::name);
    d.field("overrideQuests", &FocusGroup::overrideQuests);
}
DESCRIBE(DialogueDatabase) {
    d.base<Assetlet>().space("Parlivo");
    d.field("version", &DialogueDatabase::version);
    d.field("author", &DialogueDatabase::author);
    d.field("description", &DialogueDatabase::description);
    d.field("globalUserScript", &DialogueDatabase::globalUserScript);
    d.field("emphasisSettings", &DialogueDatabase::emphasisSettings);
    d.field("actors", &DialogueDatabase::actors);
    d.field("items", &DialogueDatabase::items);
    d.field("locations", &DialogueDatabase::locations);
    d.field("variables", &DialogueDatabase::variables);
    d.field("conversations", &DialogueDatabase::conversations);
    d.field("focusGroups", &DialogueDatabase::focusGroups);
    d.field("databaseTags", &DialogueDatabase::databaseTags);
}

namespace {

template<class T, class Key, class Get>
std::shared_ptr<T> find(const std::vector<std::shared_ptr<T>>& list, const Key& key, Get get) {
    auto found = std::ranges::find_if(list, [&](auto& record) { return (*record).*get == key; });
    return found == list.end() ? nullptr : *found;
}

template<class T>
void addNew(std::vector<std::shared_ptr<T>>& list, const std::vector<std::shared_ptr<T>>& others) {
    for (auto& other : others)
        if (!find(list, other->name, &Asset::name)) list.push_back(other);
}

}

bool EmphasisSetting::isEmpty() const {
    return color == Colour(0, 0, 0, 0) && !bold && !italic && !underline;
}

std::shared_ptr<Actor> DialogueDatabase::getActor(const std::string& name) const {
    return find(actors, name, &Actor::name);
}
std::shared_ptr<Actor> DialogueDatabase::getActor(int id) const { return find(actors, id, &Actor::id); }
std::shared_ptr<Quest> DialogueDatabase::getQuest(const std::string& name) const {
    return find(items, name, &Quest::name);
}
std::shared_ptr<Quest> DialogueDatabase::getQuest(int id) const { return find(items, id, &Quest::id); }
std::shared_ptr<Location> DialogueDatabase::getLocation(const std::string& name) const {
    return find(locations, name, &Location::name);
}
std::shared_ptr<Location> DialogueDatabase::getLocation(int id) const {
    return find(locations, id, &Location::id);
}
std::shared_ptr<Variable> DialogueDatabase::getVariable(const std::string& name) const {
    return find(variables, name, &Variable::name);
}
std::shared_ptr<Variable> DialogueDatabase::getVariable(int id) const {
    return find(variables, id, &Variable::id);
}
std::shared_ptr<Conversation> DialogueDatabase::getConversation(const std::string& title) const {
    return find(conversations, title, &Conversation::title);
}

std::shared_ptr<Conversation> DialogueDatabase::getConversation(int id) const {
    if (indexed_ != conversations.size()) fillConversationsMap();
    auto found = conversationsMap_.find(id);
    return found == conversationsMap_.end() ? nullptr : found->second;
}

void DialogueDatabase::fillConversationsMap() const {
    conversationsMap_.clear();
    for (auto& conversation : conversations) conversationsMap_[conversation->id] = conversation;
    indexed_ = conversations.size();
}

std::shared_ptr<DialogueEntry> DialogueDatabase::getDialogueEntry(int conversationId, int entryId) const {
    auto conversation = getConversation(conversationId);
    return conversation ? conversation->getDialogueEntry(entryId) : nullptr;
}
std::shared_ptr<DialogueEntry> DialogueDatabase::getDialogueEntry(const Link& link) const {
    return getDialogueEntry(link.destinationConversationID, link.destinationDialogueID);
}

bool DialogueDatabase::isPlayer(const std::string& actorName) const {
    auto actor = getActor(actorName);
    return actor && actor->isPlayer();
}
CharacterType DialogueDatabase::getCharacterType(int actorId) const {
    auto actor = getActor(actorId);
    return actor && actor->isPlayer() ? CharacterType::PC : CharacterType::NPC;
}

std::string DialogueDatabase::getEntrytag(int conversationId, int entryId) const {
    auto conversation = getConversation(conversationId);
    return conversation && conversation->getDialogueEntry(entryId)
               ? conversation->title + "_" + std::to_string(entryId)
               : invalidEntrytag;
}

void DialogueDatabase::add(const DialogueDatabase& other) {
    for (size_t i = 0; i < emphasisSettings.size(); ++i)
        if (emphasisSettings[i].isEmpty()) emphasisSettings[i] = other.emphasisSettings[i];
    if (globalUserScript.empty())
        globalUserScript = other.globalUserScript;
    else if (!other.globalUserScript.empty())
        globalUserScript += "; " + other.globalUserScript;
    addNew(actors, other.actors);
    addNew(items, other.items);
    addNew(locations, other.locations);
    addNew(variables, other.variables);
    for (auto& conversation : other.conversations)
        if (!getConversation(conversation->title)) addConversation(conversation);
    for (auto& group : other.focusGroups)
        if (std::ranges::find(focusGroups, group.name, &FocusGroup::name) == focusGroups.end())
            focusGroups.push_back(group);
}

void DialogueDatabase::addConversation(std::shared_ptr<Conversation> conversation) {
    if (getConversation(conversation->id)) moveToFreeId(*conversation);
    conversationsMap_[conversation->id] = conversation;
    conversations.push_back(std::move(conversation));
    indexed_ = conversations.size();
}

void DialogueDatabase::moveToFreeId(Conversation& conversation) {
    int64_t id = maxKnownConversationId > 0 ? maxKnownConversationId : conversation.id + int64_t(1);
    while (id < INT32_MAX && getConversation(int(id))) ++id;
    if (id >= INT32_MAX) return;
    int previous = std::exchange(conversation.id, maxKnownConversationId = int(id));
    auto follow = [&](int& conversationId) {
        if (conversationId == previous) conversationId = conversation.id;
    };
    for (auto& entry : conversation.dialogueEntries) {
        follow(entry->conversationID);
        follow(entry->notEnoughGoldLink.originConversationID);
        follow(entry->notEnoughGoldLink.destinationConversationID);
        for (auto& link : entry->outgoingLinks) {
            follow(link.originConversationID);
            follow(link.destinationConversationID);
        }
    }
}

void DialogueDatabase::removeQuests(const std::set<std::string>& names) {
    std::erase_if(items, [&](auto& quest) { return names.contains(quest->name); });
}
void DialogueDatabase::removeConversations(const std::set<std::string>& titles) {
    std::erase_if(conversations, [&](auto& conversation) { return titles.contains(conversation->title); });
    fillConversationsMap();
}

void DialogueDatabase::deleteEmptyFields() {
    auto clean = [](auto& records) {
        for (auto& record : records) record->deleteEmptyFields();
    };
    clean(items);
    clean(conversations);
    clean(locations);
    clean(actors);
    clean(variables);
}

void DialogueDatabase::onLoaded() {
    auto migrate = [](auto& records) {
        for (auto& record : records) record->migrateToFields();
    };
    migrate(items);
    migrate(conversations);
    migrate(locations);
    migrate(actors);
    migrate(variables);
}

}
