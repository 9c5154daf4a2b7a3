/*
 * Turns the text of a script into its day, quests and conversations, and collects mistakes instead
 * of stopping at the first. The text becomes a tree of rows, and the key of a top row decides who
 * reads it. A quest finds its details in the rows below it, while a talk or bark takes the top
 * rows that follow, up to the next key, and hands them to StepReader. The script being filled and
 * the notes are shared by these methods. The script is moved out at the end, so a reader serves
 * for one text.
 */
#include "core/util/StringTools.h"
#include "dialogue/script/ScriptWords.h"
#include "dialogue/script/StepReader.h"
#include "engine/base/Text.h"

namespace game {

namespace {

using Kind = ScriptNotes::Kind;

class ScriptReader {
public:
    // Problems go straight into the caller's list, mentions into the script itself. As notes_
    // refers into script_, a copied or moved reader would still note into the old one.
    explicit ScriptReader(std::vector<StoryScript::Problem>& problems) : notes_(problems, script_.mentions) {}

    StoryScript read(const std::string& text) {
        std::vector<ScriptRow> rows = ScriptRow::read(text, notes_);
        for (size_t i = 0; i < rows.size();) {
            const ScriptRow& row = rows[i++];
            auto [key, value] = row.entry();
            if (key == "day") {
                readDay(row, value);
            } else if (key == "quest") {
                readQuest(row, value);
            } else if (key == "talk" || key == "bark") {
                StoryScript::Conversation conversation{.row = row.number, .isBark = key == "bark"};
                if (conversation.isBark)
                    readBark(row, value, conversation);
                else
                    readTalk(row, value, conversation);
                // Steps aren't indented below their conversation, so they are rows of the top
                // level. i already stands behind the conversation's row: the steps run from here
                // to the next key or to the end.
                size_t first = i;
                while (i < rows.size() && !startsSomething(rows[i])) ++i;
                StepReader(notes_).read(std::span(rows).subspan(first, i - first), conversation.steps);
                if (i == first) error(row, "nothing happens in " + conversation.name);
                script_.conversations.push_back(std::move(conversation));
            } else {
                error(row, "wanted day:, quest:, talk: or bark:" +
                               StringTools::didYouMean(key, {"day", "quest", "talk", "bark"}));
            }
        }
        // A script of conversations alone needs no day.
        if (!script_.day && !script_.quests.empty())
            notes_.error(1, "a script with quests begins with its day: \"day: 2, Post\"");
        // A member isn't moved out by a plain return: without std::move the whole script would be
        // copied.
        return std::move(script_);
    }

private:
    void error(const ScriptRow& row, std::string text) { notes_.error(row.number, std::move(text)); }

    static bool startsSomething(const ScriptRow& row) {
        // The colon is enough here, while entry() wants a blank behind it: "talk:x" ends the steps
        // before it, and is then refused as an unknown key.
        for (auto word : {"day:", "quest:", "talk:", "bark:"})
            if (row.text.starts_with(word)) return true;
        return false;
    }

    // "2 stars", "1 minute"
    static std::optional<int> readAmount(const std::string& text, const std::string& unit) {
        // With the unit "star", "2 stars" gives 2, and "2 star" does too. Another unit or count of
        // words gives nothing. The range is left to the caller.
        auto words = Text::split(text, " ");
        if (words.size() != 2 || (words[1] != unit && words[1] != unit + "s")) return {};
        return Text::parse<int>(words[0]);
    }

    void readDay(const ScriptRow& row, const std::string& value) {
        size_t comma = value.find(", ");
        auto day = Text::parse<int>(value.substr(0, comma));
        // Without a comma substr(0, comma) takes the whole value, so the comma must be tested
        // before it is used below: npos + 2 would wrap round to 1.
        if (!day || *day < 1 || comma == value.npos)
            return error(row, "wanted a number and a name: \"day: 2, Post\"");
        if (script_.day) error(row, "a script has one day");
        // A second day is noted as a mistake, yet replaces the first.
        script_.day = *day;
        script_.dayRow = row.number;
        script_.dayName = notes_.checkText(row.number, value.substr(comma + 2));
    }

    void readQuest(const ScriptRow& row, const std::string& value) {
        StoryScript::Quest quest{.row = row.number};
        auto parts = Text::split(value, ", ");
        quest.name = notes_.checkName(row.number, parts[0]);
        auto stars = parts.size() == 2 ? readAmount(parts[1], "star") : std::nullopt;
        if (!stars || *stars < 1) error(row, "wanted a name and a price: \"quest: answer_nora, 1 star\"");
        // An unreadable price counts as 1, so that the quest can still be kept and the rows below
        // it checked.
        quest.stars = stars.value_or(1);
        for (const ScriptRow& line : row.below) {
            // This value hides the one from the quest's own row.
            auto [key, value] = line.entry();
            if (key == "title") {
                quest.title = notes_.checkText(line.number, value);
                quest.titleRow = line.number;
            } else if (key == "about") {
                quest.about = notes_.checkText(line.number, value);
                quest.aboutRow = line.number;
            } else if (key == "after") {
                quest.after = notes_.checkName(line.number, value);
                notes_.mention(Kind::Quest, value, line.number);
            } else if (key == "builds") {
                // "builds: pier plank or stone" gives the thing pier with the states plank and
                // stone. Without a blank the whole value is the thing, and it is mentioned without
                // states.
                size_t blank = value.find(' ');
                quest.thing = notes_.checkName(line.number, value.substr(0, blank));
                if (blank == value.npos)
                    error(line, "wanted a thing and its state: \"builds: pier plank\"");
                else
                    quest.states = Text::split(value.substr(blank + 1), " or ");
                notes_.mention(Kind::Thing, quest.thing, line.number, quest.states);
            } else if (key == "also") {
                // also: can stand several times and adds up; with the other keys the last row
                // wins. All behind the first blank is one state here, as " or " doesn't split it.
                size_t blank = value.find(' ');
                if (blank == value.npos) {
                    error(line, "wanted a thing and its state: \"also: flower_pot restored\"");
                    continue;
                }
                quest.also.push_back(
                    {notes_.checkName(line.number, value.substr(0, blank)), value.substr(blank + 1)});
                notes_.mention(Kind::Thing, quest.also.back().thing, line.number, {quest.also.back().state});
            } else if (key == "clears") {
                quest.fog = notes_.checkName(line.number, value);
                notes_.mention(Kind::Fog, quest.fog, line.number);
            } else if (key == "takes") {
                // An unreadable time becomes 0 and so fails the range check below. A quest without
                // takes: isn't checked and keeps its default.
                quest.minutes = readAmount(value, "minute").value_or(0);
                if (quest.minutes < 1 || quest.minutes > 3) error(line, "building takes 1 to 3 minutes");
            } else {
                error(line, "a quest has title:, about:, builds:, also:, takes:, clears: and after:" +
                                StringTools::didYouMean(
                                    key, {"title", "about", "builds", "also", "takes", "clears", "after"}));
            }
        }
        if (quest.title.empty()) error(row, quest.name + " has no title:");
        // The quest is kept even with mistakes in it; they stand in the problems.
        script_.quests.push_back(std::move(quest));
    }

    void readTalk(const ScriptRow& row, const std::string& value, StoryScript::Conversation& talk) {
        auto parts = Text::split(value, ", ");
        talk.name = notes_.checkName(row.number, parts[0]);
        // Without a moment the talk keeps its defaults and mentions no quest.
        if (parts.size() == 1) return;
        auto words = Text::split(parts[1], " ");
        static const std::vector<std::string> moments{"opens", "is paid", "is built"};
        // "when answer_nora is paid" has four words, and the last two make the moment "is paid".
        // With fewer than three words it is empty, which is in no list, so the check below returns
        // before words[1] is used.
        std::string moment = words.size() > 2 ? Text::join({words.begin() + 2, words.end()}, " ") : "";
        if (parts.size() > 2 || words[0] != "when" || !ScriptWords::find(moments, moment))
            return error(row, "wanted \"talk: name, when some_quest opens\", or is paid, or is built");
        talk.quest = words[1];
        // find() counts from 1 and the place is cast to the enum, so the order of moments must
        // match that of StoryScript::Moment.
        talk.moment = StoryScript::Moment(ScriptWords::find(moments, moment));
        notes_.mention(Kind::Quest, talk.quest, talk.row);
    }

    void readBark(const ScriptRow& row, const std::string& value, StoryScript::Conversation& bark) {
        auto parts = Text::split(value, ", ");
        bark.name = notes_.checkName(row.number, parts[0]);
        // The order of the branches matters. "after leaving" has two words like "after
        // some_quest", so events are tried before quests; "at 18:00" has two words like a place,
        // so times are tried before places.
        for (size_t i = 1; i < parts.size(); ++i) {
            auto words = Text::split(parts[i], " ");
            std::string rest = words.size() > 1 ? parts[i].substr(words[0].size() + 1) : "";
            if (parts[i] == "by night" || parts[i] == "by day") {
                bark.isByNight = parts[i] == "by night";
            } else if (words[0] == "after" && isEvent(rest)) {
                // The article is dropped: "after a close win" gives the event "close win", "after
                // 3 losses" gives "3 losses".
                bark.event = rest.starts_with("a ") ? rest.substr(2) : rest;
            } else if (words[0] == "during" && words.size() == 2) {
                // The name of a live event is taken as it stands, without a check or a mention.
                bark.event = words[1];
            } else if ((words[0] == "after" || words[0] == "until") && words.size() == 2) {
                (words[0] == "after" ? bark.after : bark.until) = words[1];
                notes_.mention(Kind::Quest, words[1], bark.row);
            } else if (size_t colon = rest.find(':'); words[0] == "at" && colon != rest.npos) {
                auto hour = Text::parse<int>(rest.substr(0, colon)),
                     minute = Text::parse<int>(rest.substr(colon + 1));
                // An unreadable hour counts as 24 and an unreadable minute as 60, so that the
                // range check refuses them too.
                if (hour.value_or(24) > 23 || minute.value_or(60) > 59)
                    error(row, "a time is one of the day's: at 18:00");
                // Counted from midnight: 18:30 becomes 18 * 60 + 30 = 1110.
                bark.minute = hour.value_or(0) * 60 + minute.value_or(0);
            } else if (words[0] == "at" && words.size() == 2) {
                bark.place = words[1];
                // "site" is a word of its own and no thing that must be known elsewhere.
                if (bark.place != "site") notes_.mention(Kind::Thing, words[1], bark.row);
            } else {
                error(row, "a bark comes after or until a quest, after a loss, a win, a close win, 3 losses, "
                           "leaving, 8 hours or 3 days, during a live event, by day or night, at 18:00, or "
                           "at a place, "
                           "not \"" +
                               parts[i] + "\"");
            }
        }
    }

    static bool isEvent(const std::string& text) {
        // The 7 is the length of " losses", so "3 losses" leaves "3" to parse. It counts only that
        // a number can be read, not how big it is.
        return text == "a loss" || text == "a win" || text == "a close win" || text == "leaving" ||
               (text.ends_with(" losses") && Text::parse<int>(text.substr(0, text.size() - 7))) ||
               readAmount(text, "hour") || readAmount(text, "day");
    }

    // Must stand before notes_: members are built in this order, and notes_ takes a reference to
    // the mentions in here.
    StoryScript script_;
    ScriptNotes notes_;
};

}

// Problems are added behind those the list already holds.
StoryScript StoryScript::read(const std::string& text, std::vector<Problem>& problems) {
    return ScriptReader(problems).read(text);
}

}
