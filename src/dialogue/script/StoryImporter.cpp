/*
 * Turns all story files together into assets, since a script can only be judged beside the others.
 * join() reads the scripts, checks their names and mentions, then reads the tables, links the
 * quests and only then builds and packs a database for each script. The order matters: the
 * databases take their texts from the tables, and checkQuests() follows links that chainQuests()
 * fills in. Complaints land in the result of the file they belong to.
 */
#include "dialogue/script/StoryImporter.h"

#include "dialogue/database/StoryQuests.h"
#include "dialogue/script/StoryChecks.h"
#include "engine/assets/FieldPacker.h"
#include "engine/base/Describe.h"
#include "engine/base/Text.h"

#include <filesystem>

namespace game {

DESCRIBE(StoryImporter) { d.base<engine::Importer>(); }

namespace {

// Expects one tab in each row that isn't blank: "day.1", a tab and "Morning" give the key "day.1"
// with the text "Morning". The text is trimmed, the key is taken as it stands.
StoryChecks::Table readTable(engine::Importer::File& file) {
    StoryChecks::Table table;
    int row = 0;
    for (auto& line : Text::split(file.text, "\n")) {
        // Counted before blank rows are skipped, so the numbers match the lines of the file.
        ++row;
        if (Text::trim(line).empty()) continue;
        size_t tab = line.find('\t');
        if (tab == line.npos || line.find('\t', tab + 1) != line.npos)
            file.result.errors.push_back({row, "wanted a key, a tab and the text"});
        else if (!table.try_emplace(line.substr(0, tab), Text::trim(line.substr(tab + 1)), row).second)
            file.result.errors.push_back({row, "the key " + line.substr(0, tab) + " stands here twice"});
    }
    return table;
}

// Adds the lists of records to the database's own fields one by one. Conversations need a step
// more than the others, because each owns a list of entries that is packed in turn.
Data pack(const parlivo::DialogueDatabase& database) {
    auto plain = [](auto& record) { return FieldPacker::fields(record); };
    Data fields = FieldPacker::fields(database);
    fields.add("actors", FieldPacker::owned(database.actors, plain));
    fields.add("locations", FieldPacker::owned(database.locations, plain));
    fields.add("variables", FieldPacker::owned(database.variables, plain));
    fields.add("items", FieldPacker::owned(database.items, plain));
    fields.add("conversations", FieldPacker::owned(database.conversations, [&](auto& conversation) {
                   Data record = plain(conversation);
                   record.add("dialogueEntries", FieldPacker::owned(conversation.dialogueEntries, plain));
                   return record;
               }));
    return fields;
}

// A quest follows the one above it, also the last one of the day before.
void chainQuests(const std::map<int, StoryScript*>& days) {
    // Carried over from day to day. A quest that names its predecessor keeps it, and the next one
    // still follows the quest just above: for a, b after x, and c, the result is that c follows b.
    std::string last;
    for (auto& [day, script] : days)
        for (auto& quest : script->quests) {
            if (quest.after.empty()) quest.after = last;
            last = quest.name;
        }
}

StoryQuests questsOf(const std::map<int, StoryScript*>& days) {
    StoryQuests story;
    for (auto& [day, script] : days)
        for (auto& quest : script->quests) {
            // A quest without a thing or a state changes nothing on the island and gets no record.
            if (quest.thing.empty() || quest.states.empty()) continue;
            // With several states the first is stored as the state, the same one that picture()
            // uses for its button.
            bool isChoice = quest.states.size() > 1;
            story.quests.push_back({.name = quest.name,
                                    .stars = quest.stars,
                                    .thing = quest.thing,
                                    .state = quest.states[0],
                                    .choice = isChoice,
                                    .also = quest.also,
                                    .fog = quest.fog,
                                    .picture = quest.picture()});
        }
    return story;
}

}

void StoryImporter::join(std::vector<File>& files, const Content& content) {
    std::vector<StoryChecks::Day> days;
    for (File& file : files) {
        if (!file.path.ends_with(".talk")) continue;
        auto& errors = file.result.errors;
        // Keeps the address of the file's own error list, so `files` must not grow or shrink while
        // `checks` is in use.
        days.push_back({StoryScript::read(file.text, errors), &errors});
        // The name follows from what the script says: a file day_3.talk that begins with day 2 is
        // reported as one that is called day_2.talk.
        std::string name = days.back().script.fileName() + ".talk";
        if (!file.path.ends_with("/" + name))
            errors.push_back({1, "this script is called " + name + ", or begins with another day"});
    }
    StoryChecks checks(days);
    checks.checkNames();
    checks.checkMentions(content);
    DayBuilder::Texts russian;
    for (File& file : files) {
        if (file.path.ends_with(".talk")) continue;
        StoryChecks::Table table = readTable(file);
        checks.checkTable(table, file.result.errors);
        checks.checkLengths(table, file.result.errors);
        for (auto& [key, translation] : table) russian[key] = translation.text;
    }
    // Points into `days`, so what chainQuests() writes is seen by checkQuests() and by the build
    // below.
    std::map<int, StoryScript*> inOrder;
    for (auto& day : days) inOrder[day.script.day] = &day.script;
    chainQuests(inOrder);
    checks.checkQuests(content);
    StoryQuests quests = questsOf(inOrder);
    // Moves on by one with each script. This loop must pass over the same files in the same order
    // as the first one, or a file would get the database of another script.
    auto day = days.begin();
    for (File& file : files) {
        if (!file.path.ends_with(".talk")) continue;
        parlivo::DialogueDatabase database;
        DayBuilder::build((day++)->script, russian, file.result.errors, database);
        for (auto& talk : database.conversations) file.result.newNames.emplace_back("talks", talk->title);
        // Notes a product that a reward needs, so that its name can be looked up among the
        // products; an empty name means there is none to look up.
        auto needProduct = [&](const std::string& name) {
            if (!name.empty()) file.result.names.push_back({0, "products", name});
        };
        for (auto& location : database.locations) needProduct(location->rewardProduct);
        for (auto& quest : database.items) needProduct(quest->rewardProduct);
        std::string path = std::filesystem::path(file.path).replace_extension(".asset");
        file.result.assets.push_back({path, Type::of(database).fullName(), pack(database)});
        // `day` has already moved on, so the distance is 1 for the first script. Its path
        // "story/day_1.asset" then gives "story/quests.asset", written once for the whole story.
        if (day - days.begin() == 1) // they need one place, any will do
            file.result.assets.push_back({path.substr(0, path.rfind('/') + 1) + "quests.asset",
                                          Type::of(quests).fullName(), FieldPacker::fields(quests)});
    }
}

}
