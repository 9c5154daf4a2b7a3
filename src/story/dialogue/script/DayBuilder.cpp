#include "story/dialogue/script/DayBuilder.h"

#include "engine/assets/Assets.h"
#include "engine/base/Text.h"
#include "story/dialogue/script/ScriptCondition.h"
#include "story/dialogue/script/ScriptWords.h"

namespace game {

using namespace parlivo;

namespace {

// A text of the script and its translation.
void setText(std::vector<Field>& fields, const std::string& title, const std::string& text,
             const std::string& key, const DayBuilder::Texts& russian) {
    Field::setValue(fields, title, text);
    if (auto found = russian.find(key); found != russian.end())
        Field::setValue(fields, title + " ru", found->second);
}

template<class T>
std::shared_ptr<T> addRecord(DialogueDatabase::List<T>& list, int id, const std::string& name) {
    auto record = std::make_shared<T>();
    record->id = id;
    Field::setValue(record->fields, "Name", name);
    record->migrateToFields();
    list.push_back(record);
    return record;
}

void addPeople(const DayBuilder::Texts& russian, DialogueDatabase& database) {
    int id = 0;
    for (auto& person : ScriptWords::people) {
        auto actor = addRecord(database.actors, ++id, person.id);
        setText(actor->fields, "Display Name", person.name, "name." + std::string(person.name), russian);
        actor->actorBlueprint = AssetReference(PathAndBundleNamePair{
            person.id, "portraits/" + std::string(person.id), std::string(Assets::builtInName)});
    }
    auto player = addRecord(database.actors, ScriptWords::player, "player");
    Field::setValue(player->fields, "IsPlayer", true);
}

void addQuest(const StoryScript::Quest& quest, int day, const DayBuilder::Texts& russian,
              DialogueDatabase& database) {
    auto record = addRecord(database.items, ConversationBuilder::idOf(quest.name), quest.name);
    setText(record->fields, "Title", quest.title, quest.name + ".title", russian);
    if (!quest.about.empty())
        setText(record->fields, "Description", quest.about, quest.name + ".about", russian);
    Field::setValue(record->fields, "QuestLocation", day);
    Field::setValue(record->fields, "After", quest.after);
    if (!quest.thing.empty()) {
        Field::setValue(record->fields, "Thing", quest.thing);
        Field::setValue(record->fields, "States", Text::join(quest.states, ","));
    }
    if (quest.minutes) Field::setValue(record->fields, "Completion Time", quest.minutes * 60);
    record->baseRequiredStars = quest.stars;
    record->migrateToFields();
}

// In which state of its quest a talk is played.
std::string stateOf(StoryScript::Moment moment) {
    switch (moment) {
    case StoryScript::Moment::Opens:
        return "Active";
    case StoryScript::Moment::IsPaid:
        return "Success";
    case StoryScript::Moment::IsBuilt:
        return "FinalState";
    case StoryScript::Moment::Never:
        break;
    }
    return "";
}

void addHead(const StoryScript::Conversation& script, parlivo::Conversation& record) {
    auto& fields = record.fields;
    Field::setValue(fields, "Kind", std::string(script.isBark ? "Bark" : "Talk"));
    std::vector<std::string> conditions;
    if (!script.after.empty()) conditions.push_back(ScriptCondition::questIsDone(script.after));
    if (!script.until.empty())
        conditions.push_back("not (" + ScriptCondition::questIsDone(script.until) + ")");
    if (!conditions.empty()) Field::setValue(fields, "Condition", Text::join(conditions, " and "));
    if (!script.event.empty()) Field::setValue(fields, "Event", script.event);
    if (!script.place.empty()) Field::setValue(fields, "Place", script.place);
    if (script.isByNight) Field::setValue(fields, "By Night", *script.isByNight);
    if (script.quest.empty()) return;
    record.event_.args = {{EventArgsEnum::QUEST_NAME, script.quest}};
    Field::setValue(fields, "Quest State", stateOf(script.moment));
}

}

void DayBuilder::build(const StoryScript& script, const Texts& russian,
                       std::vector<StoryScript::Problem>& problems, DialogueDatabase& database) {
    addPeople(russian, database);
    std::string name = script.fileName();
    if (script.day) {
        auto day = addRecord(database.locations, script.day, name);
        setText(day->fields, "Title", script.dayName, "day." + std::to_string(script.day), russian);
    }
    database.emphasisSettings[0] = {.color = *Colour::parse("#b3431e"), .bold = true};

    for (auto& quest : script.quests) addQuest(quest, script.day, russian, database);
    std::set<std::string> variables;
    for (auto& mention : script.mentions)
        if (mention.kind == StoryScript::Mention::Kind::Remembered && variables.insert(mention.name).second)
            addRecord(database.variables, ConversationBuilder::idOf(mention.name), mention.name)
                ->setInitialValue("");
    for (auto& conversation : script.conversations) {
        auto record = ConversationBuilder(conversation, russian, problems).build();
        addHead(conversation, *record);
        Field::setValue(record->fields, "Description", name + ".talk");
        database.conversations.push_back(record);
    }
}

}
