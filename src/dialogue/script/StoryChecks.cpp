/*
 * Compares the scripts with one another, with the names found in the content and with a table of
 * translations, and reports each mismatch with its row. What is wrong in a script goes to the list
 * its Day points to, what is wrong in a table to the list handed in. checkMentions() also runs
 * checkAssets() and checkMoves(); checkQuests() relies on each quest's `after` being filled in
 * before. texts() forms the keys that both checkTable() and checkLengths() look up, so a change of
 * key there reaches both.
 */
#include "dialogue/script/StoryChecks.h"

#include "core/util/StringTools.h"
#include "dialogue/script/IslandThings.h"
#include "dialogue/script/ScriptWords.h"
#include "engine/base/Text.h"

namespace game {

using MentionKind = StoryScript::Mention::Kind;

namespace {

// The folder keeps its slash at the end, because namesIn() cuts off just as many characters as the
// folder has.
constexpr const char *islandScene = "Scenes/Lobby", *music = "Sounds", *showFolder = "island/shows/";
// Moves that nobody asks for: they belong to others.
constexpr std::string_view unasked[] = {"idle", "blink", "talk", "walk", "run", "turn", "stand_up"};
// These are the most that still pass: an answer of 24 letters is accepted, one of 25 is reported.
constexpr size_t longestLine = 90, longestAnswer = 24, longestPricedAnswer = 16, longestBark = 60,
                 longestPostcard = 200;

std::string placeOf(const StoryScript& script, int row) {
    return script.fileName() + ", line " + std::to_string(row);
}

// Of the assets in a folder.
std::vector<std::string> namesIn(const std::string& folder, const engine::Importer::Content& content) {
    // Cuts off the folder and then everything from the first dot: "sounds/" and "sounds/door.ogg"
    // give "door". Files that differ only after that dot give the same name more than once, which
    // does no harm to a search.
    std::vector<std::string> names;
    for (auto& path : content.list(folder)) {
        std::string name = path.substr(folder.size());
        names.push_back(name.substr(0, name.find('.')));
    }
    return names;
}

// Gathers what stands between braces: "Hi {name}, it's {hour}" gives "name" and "hour". Being a
// set, it ignores order and repetition, so a translation may move a variable or use it twice and
// still compare equal.
std::set<std::string> variablesIn(const std::string& text) {
    std::set<std::string> names;
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
        names.insert(text.substr(at + 1, text.find('}', at) - at - 1));
    return names;
}

}

std::vector<std::string> StoryChecks::names(bool ofQuests) const {
    std::vector<std::string> names;
    for (auto& [script, problems] : days_) {
        if (ofQuests)
            for (auto& quest : script.quests) names.push_back(quest.name);
        else
            for (auto& conversation : script.conversations) names.push_back(conversation.name);
    }
    return names;
}

// Quests and conversations have separate maps, so a quest may share its name with a conversation
// but not with another quest.
void StoryChecks::checkNames() {
    std::map<std::string, std::string> quests, conversations;
    std::map<int, std::string> ids;
    std::map<int, int> days;
    for (auto& [script, problems] : days_) {
        auto add = [&, &script = script, &problems = problems](auto& known, const std::string& name,
                                                               int row) {
            // emplace() leaves an existing entry alone, so the second and the third use of a name
            // both point to the place of the first.
            auto [first, isNew] = known.emplace(name, placeOf(script, row));
            if (!isNew) problems->push_back({row, "the name " + name + " is taken: " + first->second});
        };
        // The count is read before it grows: 0 for the first script of a day, so only later ones
        // are reported. Scripts without a day number are passed over, as several of them may stand
        // side by side.
        if (script.day && days[script.day]++)
            problems->push_back({script.dayRow, "there is another day " + std::to_string(script.day)});
        for (auto& quest : script.quests) add(quests, quest.name, quest.row);
        for (auto& [row, name, isBark, quest, moment, after, until, event, place, isByNight, minute, steps] :
             script.conversations) {
            add(conversations, name, row);
            // Finds different names that idOf() turns into the same id. The entry returned is the
            // first name with that id; if it is this very name, add() has already reported the
            // repetition and nothing more is said.
            std::string& other = ids.emplace(StringTools::idOf(name), name).first->second;
            if (other != name)
                problems->push_back({row, name + " can't stand beside " + other + ": choose another name"});
        }
    }
}

void StoryChecks::checkMentions(const engine::Importer::Content& content) {
    std::vector<std::string> quests = names(true), talks = names(false), remembered;
    std::set<std::string> led;
    // Goes through all scripts before the first check, so that a script may ask for what another
    // one sets, or be led to from another one, whatever the order of the files.
    for (auto& day : days_)
        for (auto& mention : day.script.mentions) {
            if (mention.kind == MentionKind::Remembered) remembered.push_back(mention.name);
            if (mention.kind == MentionKind::Talk) led.insert(mention.name);
        }
    Data island = content.find(islandScene, "Scene");
    // If no things were read from the island, the checks of fogs, views and things below are
    // skipped; otherwise each such mention would be reported.
    auto things = IslandThings::read(island);
    std::vector<std::string> thingNames, fogs = IslandThings::fogs(island);
    for (auto& [name, states] : things) thingNames.push_back(name);
    // A view may be a thing or a show, so this list takes both, while a Thing mention is held
    // against thingNames alone.
    auto views = thingNames;
    std::ranges::move(namesIn(showFolder, content), std::back_inserter(views));

    for (auto& [script, problems] : days_) {
        // Reports the mention at its own row when the name isn't among the known ones, with a
        // suggestion from the same list.
        auto want = [&, &problems = problems](const StoryScript::Mention& mention,
                                              const std::vector<std::string>& known,
                                              const std::string& complaint) {
            if (!ScriptWords::find(known, mention.name))
                problems->push_back({mention.row, complaint + StringTools::didYouMean(mention.name, known)});
        };
        for (auto& mention : script.mentions) {
            const std::string& name = mention.name;
            if (mention.kind == MentionKind::Quest) want(mention, quests, "there is no quest " + name);
            if (mention.kind == MentionKind::Talk) want(mention, talks, "there is no conversation " + name);
            if (mention.kind == MentionKind::Asked) want(mention, remembered, "nothing ever sets " + name);
            if (mention.kind == MentionKind::Fog && !things.empty())
                want(mention, fogs, "there is no fog " + name);
            if (mention.kind == MentionKind::View && !things.empty())
                want(mention, views, "the island has no " + name);
            if (mention.kind == MentionKind::Thing && !things.empty()) {
                want(mention, thingNames, "the island has no " + name);
                // States are looked at only for a thing that exists, so an unknown thing is
                // reported once for its name and not again for each state.
                for (auto& state : mention.states)
                    if (things.contains(name) && !ScriptWords::find(things[name], state))
                        problems->push_back({mention.row, name + " is never " + state +
                                                              StringTools::didYouMean(state, things[name])});
            }
        }
        // In a script with a day number, a conversation that is no bark and belongs to no quest
        // can only be reached through a Talk mention, in this script or another. Without one it is
        // reported here.
        for (auto& conversation : script.conversations)
            if (script.day && !conversation.isBark && conversation.quest.empty() &&
                !led.contains(conversation.name))
                problems->push_back({conversation.row, "nothing leads to " + conversation.name});
    }
    checkAssets(content);
    checkMoves(content);
}

void StoryChecks::checkQuests(const engine::Importer::Content& content) {
    std::map<std::string, std::string> before;
    std::map<int, Day*> inOrder;
    for (auto& day : days_) {
        // Sorted by day number and not by file, because the stars below are added up in the order
        // in which the story is played.
        inOrder[day.script.day] = &day;
        for (auto& quest : day.script.quests) before[quest.name] = quest.after;
    }
    // The count of files in the folder is taken as the number of stars the player can earn.
    int levels = int(content.list("levels/").size()), stars = 0; // each brings one
    for (auto& [number, day] : inOrder)
        for (auto& quest : day->script.quests) {
            // Follows `after` from quest to quest until it comes to a name that no quest has, or
            // to one already in `way`. With a after b and b after a, starting at a, the way is a,
            // b and then a again: insert() fails and the name left over is in `way`. A chain that
            // ends leaves a name that isn't. A quest that only leads into a circle is reported
            // too, since it can't begin either.
            std::set<std::string> way;
            std::string name = quest.name;
            while (before.contains(name) && way.insert(name).second) name = before[name];
            if (way.contains(name))
                day->problems->push_back(
                    {quest.row, quest.name + " never begins: what it follows goes in a circle"});
            // Reports only the quest at which the sum passes the levels, not each one after it.
            // With 10 levels and quests of 4 stars the sums are 4, 8, 12 and 16: the third quest
            // is reported, the fourth finds wasEnough false.
            bool wasEnough = stars <= levels;
            stars += quest.stars;
            if (wasEnough && stars > levels)
                day->problems->push_back({quest.row, "up to here the story costs " + std::to_string(stars) +
                                                         " stars, and the levels bring " +
                                                         std::to_string(levels)});
        }
}

// What people can do is in resources/people/moves.tsv; the packer makes a clip of each move.
void StoryChecks::checkMoves(const engine::Importer::Content& content) {
    // By person's id. Who has no clips besides the unasked ones gets no entry, and the moves asked
    // of them aren't checked below.
    std::map<std::string, std::vector<std::string>> verbs;
    for (auto& person : ScriptWords::people) {
        std::string folder = "people/" + std::string(person.id) + "/";
        for (auto& path : content.list(folder)) {
            std::string name = path.substr(folder.size()); // "yawn.clip", or "yawn.side.clip" for one view
            // Cut at the first dot, so a move with clips for several views counts under one name.
            std::string move = name.substr(0, name.find('.'));
            if (path.ends_with(".clip") && std::ranges::find(unasked, move) == std::end(unasked))
                verbs[person.id].push_back(ScriptWords::verbOf(move));
        }
    }
    // For a Move the mention's states hold who makes it, and who[0] is read without a look at the
    // size: such a mention must carry at least one entry. The kind is tested first, so other
    // mentions may have none.
    for (auto& [script, problems] : days_)
        for (auto& [kind, verb, row, who] : script.mentions)
            if (kind == MentionKind::Move && verbs.contains(who[0]) &&
                !ScriptWords::find(verbs[who[0]], verb))
                problems->push_back({row, "no move of " + who[0] + " is called \"" + verb + "\"" +
                                              StringTools::didYouMean(verb, verbs[who[0]])});
}

void StoryChecks::checkAssets(const engine::Importer::Content& content) {
    static const std::map<MentionKind, std::string> folders{{MentionKind::Prop, "story/things/"},
                                                            {MentionKind::Show, "island/shows/"},
                                                            {MentionKind::Picture, "story/pictures/"},
                                                            {MentionKind::Postcard, "story/postcards/"},
                                                            {MentionKind::Sound, "sounds/"}};
    // Holds the kinds checked here, those with a folder and Music. For other kinds find() returns
    // end() and the mention is passed over.
    std::map<MentionKind, std::vector<std::string>> known;
    for (auto& [kind, folder] : folders) known[kind] = namesIn(folder, content);
    // Music is known by the names of the playlists in this scene, not by files in a folder.
    Data sounds = content.find(music, "SceneNode");
    for (auto& playlist : sounds["parts"]["SceneMusicContainer"]["playlists"].list())
        known[MentionKind::Music].push_back(playlist["name"].text());
    // Uses `folders` without capturing it, which works only as long as that map is static. at()
    // needs an entry for the kind, so Music is answered before it.
    auto complaint = [](MentionKind kind) -> std::string {
        if (kind == MentionKind::Music) return "there is no music ";
        return (kind == MentionKind::Sound ? "there is no sound " : "there is no picture ") +
               folders.at(kind);
    };
    for (auto& [script, problems] : days_)
        for (auto& [kind, name, row, states] : script.mentions)
            if (auto found = known.find(kind);
                found != known.end() && !ScriptWords::find(found->second, name))
                problems->push_back(
                    {row, complaint(kind) + name + StringTools::didYouMean(name, found->second)});
    for (auto& [script, problems] : days_)
        for (auto& quest : script.quests) {
            // Splits after the last slash: "tasks/fix_door" becomes "tasks/" and "fix_door". The
            // picture's name comes from Quest::picture(), so a quest with several states needs the
            // button of its first state instead.
            std::string picture = quest.picture(), folder = picture.substr(0, picture.rfind('/') + 1);
            if (!std::ranges::count(namesIn(folder, content), picture.substr(folder.size())))
                problems->push_back({quest.row, "the list of tasks needs a picture " + picture});
        }
}

// Each Text points to its Day inside days_, so the list must not outlive that vector or a change
// of its size.
std::vector<StoryChecks::Text> StoryChecks::texts() {
    std::vector<Text> texts;
    for (auto& day : days_) {
        StoryScript& script = day.script;
        if (script.day)
            texts.push_back({"day." + std::to_string(script.day), script.dayName, &day, script.dayRow, 0});
        for (auto& quest : script.quests) {
            texts.push_back({quest.name + ".title", quest.title, &day, quest.titleRow, 0});
            if (!quest.about.empty())
                texts.push_back({quest.name + ".about", quest.about, &day, quest.aboutRow, 0});
        }
        for (auto& conversation : script.conversations)
            StoryScript::eachStep(conversation.steps, [&](const ScriptStep& step) {
                // Steps without a number have no key and so ask for no translation.
                if (!step.number) return;
                // The kind of step decides before the kind of conversation: an answer inside a
                // bark gets 24 letters, or 16 with a price, and only the remaining steps there get
                // the 60 of a bark.
                size_t longest = step.kind == ScriptStep::Kind::Postcard ? longestPostcard
                                 : step.kind == ScriptStep::Kind::Answer
                                     ? step.price ? longestPricedAnswer : longestAnswer
                                 : conversation.isBark ? longestBark
                                                       : longestLine;
                texts.push_back({conversation.name + "." + std::to_string(step.number), step.text, &day,
                                 step.row, longest});
            });
    }
    return texts;
}

void StoryChecks::checkTable(const Table& table, Problems& problems) {
    std::set<std::string> keys;
    // Names of speakers are put in first so that their rows aren't taken for unknown keys. They
    // aren't among texts(), so a missing one isn't reported.
    for (auto& speaker : ScriptWords::names()) keys.insert("name." + speaker);
    for (auto& text : texts()) {
        keys.insert(text.key);
        auto translation = table.find(text.key);
        // A missing translation has no row in the table, so it is reported at the row of the
        // script; differing variables are reported at the translation's row.
        if (translation == table.end())
            text.day->problems->push_back({text.row, text.key + " has no text in russian.tsv"});
        else if (variablesIn(translation->second.text) != variablesIn(text.text))
            problems.push_back(
                {translation->second.row, text.key + " shows other words in { } than the script"});
    }
    std::vector<std::string> known(keys.begin(), keys.end());
    // The other direction: rows of the table whose key no script and no speaker asks for, such as
    // those left over once a line's number has changed.
    for (auto& [key, translation] : table)
        if (!keys.contains(key))
            problems.push_back(
                {translation.row, "there is no text " + key + StringTools::didYouMean(key, known)});
}

void StoryChecks::checkLengths(const Table& table, Problems& problems) {
    for (auto& text : texts()) {
        // Used for the script's own words and for the translation, each with its own list and row.
        // The parameter `problems` hides the table's list of the same name.
        auto check = [&](const std::string& words, Problems& problems, int row) {
            // Counts letters, not bytes: in UTF-8 a Cyrillic letter takes two, and words.size()
            // would reject texts that fit.
            size_t letters = engine::Text::letters(words).size();
            if (text.longest && letters > text.longest)
                problems.push_back({row, text.key + " has " + std::to_string(letters) + " letters, at most " +
                                             std::to_string(text.longest) + " fit"});
        };
        check(text.text, *text.day->problems, text.row);
        // A text without a translation is skipped here, as checkTable() reports it.
        if (auto found = table.find(text.key); found != table.end())
            check(found->second.text, problems, found->second.row);
    }
}

}
