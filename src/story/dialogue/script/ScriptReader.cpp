#include "engine/base/Text.h"
#include "story/dialogue/script/ScriptCondition.h"
#include "story/dialogue/script/ScriptDirection.h"
#include "story/dialogue/script/ScriptWords.h"
#include "story/dialogue/script/StoryScript.h"

namespace game {

namespace {

using Kind = StoryScript::Mention::Kind;

// A line of the file with what stands indented below it.
struct Row {
    int number = 0;
    size_t indent = 0;
    std::string text;
    std::vector<Row> below;
};

class ScriptReader {
public:
    explicit ScriptReader(std::vector<StoryScript::Problem>& problems) : problems_(problems) {}

    StoryScript read(const std::string& text) {
        std::vector<Row> rows = readRows(text);
        for (size_t i = 0; i < rows.size();) {
            const Row& row = rows[i++];
            size_t colon = row.text.find(": ");
            std::string key = row.text.substr(0, colon);
            std::string value = colon == row.text.npos ? "" : row.text.substr(colon + 2);
            if (key == "day") {
                readDay(row, value);
            } else if (key == "quest") {
                readQuest(row, value);
            } else if (key == "talk" || key == "bark") {
                StoryScript::Conversation conversation{.row = row.number, .isBark = key == "bark"};
                if (conversation.isBark)
                    readBark(conversation, value);
                else
                    readTalk(conversation, value);
                size_t first = i;
                while (i < rows.size() && !startsSomething(rows[i])) ++i;
                numbers_.clear();
                readSteps({rows.begin() + ptrdiff_t(first), rows.begin() + ptrdiff_t(i)}, conversation.steps);
                if (i == first) error(row, "nothing happens in " + conversation.name);
                script_.conversations.push_back(std::move(conversation));
            } else {
                error(row, "wanted day:, quest:, talk: or bark:" +
                               ScriptWords::hint(key, {"day", "quest", "talk", "bark"}));
            }
        }
        if (!script_.day) problems_.push_back({1, "a script begins with its day: \"day: 2, Post\""});
        return std::move(script_);
    }

private:
    void error(const Row& row, std::string text) { problems_.push_back({row.number, std::move(text)}); }

    static bool startsSomething(const Row& row) {
        for (auto word : {"day:", "quest:", "talk:", "bark:"})
            if (row.text.starts_with(word)) return true;
        return false;
    }

    std::vector<Row> readRows(const std::string& text) {
        Row top;
        std::vector<Row*> open{&top}; // each the last one below the one before
        int number = 0;
        for (auto& line : Text::split(text, "\n")) {
            ++number;
            size_t indent = line.find_first_not_of(' ');
            std::string words = Text::trim(line);
            if (words.empty()) continue;
            if (line[indent] == '\t') problems_.push_back({number, "indent with blanks, not with tabs"});
            while (open.size() > 1 && open.back()->indent >= indent) open.pop_back();
            open.back()->below.push_back({number, indent, words, {}});
            open.push_back(&open.back()->below.back());
        }
        return std::move(top.below);
    }

    std::string readName(const Row& row, const std::string& name) {
        bool isGood = !name.empty() && std::ranges::all_of(name, [](char c) {
            return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_';
        });
        if (!isGood) error(row, "\"" + name + "\" is no name: small letters, digits and _ make one");
        return name;
    }

    // What the player reads. The variables that it shows are mentioned.
    std::string readText(const Row& row, const std::string& text) {
        if (text.empty()) error(row, "the text is missing");
        if (text.find_first_of("[]|<>") != text.npos)
            error(row, "a text can't have any of [ ] | < >: directions stand in lines of their own");
        for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
            size_t end = text.find('}', at);
            if (end == text.npos) {
                error(row, "} is missing");
                break;
            }
            script_.mentions.push_back({Kind::Asked, text.substr(at + 1, end - at - 1), row.number});
        }
        if (std::ranges::count(text, '*') % 2) error(row, "the second * is missing: *word* stresses a word");
        return text;
    }

    // "2 stars", "1 minute"
    std::optional<int> readAmount(const std::string& text, const std::string& unit) {
        auto words = Text::split(text, " ");
        if (words.size() != 2 || (words[1] != unit && words[1] != unit + "s")) return {};
        return Text::parse<int>(words[0]);
    }

    void readDay(const Row& row, const std::string& value) {
        size_t comma = value.find(", ");
        auto day = Text::parse<int>(value.substr(0, comma));
        if (!day || *day < 1 || comma == value.npos)
            return error(row, "wanted a number and a name: \"day: 2, Post\"");
        if (script_.day) error(row, "a script has one day");
        script_.day = *day;
        script_.dayRow = row.number;
        script_.dayName = readText(row, value.substr(comma + 2));
    }

    void readQuest(const Row& row, const std::string& value) {
        StoryScript::Quest quest{.row = row.number};
        auto parts = Text::split(value, ", ");
        quest.name = readName(row, parts[0]);
        auto stars = parts.size() == 2 ? readAmount(parts[1], "star") : std::nullopt;
        if (!stars || *stars < 1) error(row, "wanted a name and a price: \"quest: answer_nora, 1 star\"");
        quest.stars = stars.value_or(1);
        for (const Row& line : row.below) {
            size_t colon = line.text.find(": ");
            std::string key = line.text.substr(0, colon);
            std::string value = colon == line.text.npos ? "" : line.text.substr(colon + 2);
            if (key == "title") {
                quest.title = readText(line, value);
                quest.titleRow = line.number;
            } else if (key == "about") {
                quest.about = readText(line, value);
                quest.aboutRow = line.number;
            } else if (key == "after") {
                quest.after = readName(line, value);
                script_.mentions.push_back({Kind::Quest, value, line.number});
            } else if (key == "builds") {
                size_t blank = value.find(' ');
                quest.thing = readName(line, value.substr(0, blank));
                if (blank == value.npos)
                    error(line, "wanted a thing and its state: \"builds: pier plank\"");
                else
                    quest.states = Text::split(value.substr(blank + 1), " or ");
                script_.mentions.push_back({Kind::Thing, quest.thing, line.number, quest.states});
            } else if (key == "takes") {
                quest.minutes = readAmount(value, "minute").value_or(0);
                if (quest.minutes < 1 || quest.minutes > 3) error(line, "building takes 1 to 3 minutes");
            } else {
                error(line, "a quest has title:, about:, builds:, takes: and after:" +
                                ScriptWords::hint(key, {"title", "about", "builds", "takes", "after"}));
            }
        }
        if (quest.title.empty()) error(row, quest.name + " has no title:");
        script_.quests.push_back(std::move(quest));
    }

    void readTalk(StoryScript::Conversation& talk, const std::string& value) {
        auto parts = Text::split(value, ", ");
        Row row{talk.row, 0, "", {}};
        talk.name = readName(row, parts[0]);
        if (parts.size() == 1) return;
        auto words = Text::split(parts[1], " ");
        static const std::vector<std::string> moments{"opens", "is paid", "is built"};
        std::string moment = words.size() > 2 ? Text::join({words.begin() + 2, words.end()}, " ") : "";
        if (parts.size() > 2 || words[0] != "when" || !ScriptWords::find(moments, moment))
            return error(row, "wanted \"talk: name, when some_quest opens\", or is paid, or is built");
        talk.quest = words[1];
        talk.moment = StoryScript::Moment(ScriptWords::find(moments, moment));
        script_.mentions.push_back({Kind::Quest, talk.quest, talk.row});
    }

    void readBark(StoryScript::Conversation& bark, const std::string& value) {
        auto parts = Text::split(value, ", ");
        Row row{bark.row, 0, "", {}};
        bark.name = readName(row, parts[0]);
        for (size_t i = 1; i < parts.size(); ++i) {
            auto words = Text::split(parts[i], " ");
            std::string rest = words.size() > 1 ? parts[i].substr(words[0].size() + 1) : "";
            if (parts[i] == "by night") {
                bark.isByNight = true;
            } else if (words[0] == "after" && isEvent(rest)) {
                bark.event = rest.starts_with("a ") ? rest.substr(2) : rest;
            } else if ((words[0] == "after" || words[0] == "until") && words.size() == 2) {
                (words[0] == "after" ? bark.after : bark.until) = words[1];
                script_.mentions.push_back({Kind::Quest, words[1], bark.row});
            } else if (words[0] == "at" && words.size() == 2) {
                bark.place = words[1];
                script_.mentions.push_back({Kind::Thing, words[1], bark.row});
            } else {
                error(row, "a bark comes after or until a quest, after a loss, a win, a close win, 3 losses, "
                           "leaving, 8 hours or 3 days, by night or at a place, not \"" +
                               parts[i] + "\"");
            }
        }
        if (bark.after.empty() && bark.event.empty())
            error(row, "wanted a quest or an event to follow: \"bark: " + bark.name + ", after some_quest\"");
    }

    bool isEvent(const std::string& text) {
        return text == "a loss" || text == "a win" || text == "a close win" || text == "leaving" ||
               (text.ends_with(" losses") && Text::parse<int>(text.substr(0, text.size() - 7))) ||
               readAmount(text, "hour") || readAmount(text, "day");
    }

    void readSteps(const std::vector<Row>& rows, std::vector<ScriptStep>& steps) {
        for (size_t i = 0; i < rows.size(); ++i) {
            const Row& row = rows[i];
            const std::string& text = row.text;
            if (std::isdigit(static_cast<unsigned char>(text[0]))) {
                readNumbered(row, steps);
            } else if (text[0] == '[') {
                readDirection(row, steps);
            } else if (text.starts_with("-> ")) {
                refuseBelow(row);
                steps.push_back({.kind = ScriptStep::Kind::Jump, .row = row.number, .text = text.substr(3)});
                if (text != "-> end" && !Text::parse<int>(text.substr(3)))
                    script_.mentions.push_back({Kind::Talk, text.substr(3), row.number});
            } else if (text.starts_with("if ") && text.ends_with(':')) {
                ScriptStep step{.kind = ScriptStep::Kind::Condition, .row = row.number};
                std::string reason;
                step.text = ScriptCondition::toLua(text.substr(3, text.size() - 4), row.number,
                                                   script_.mentions, reason);
                if (!reason.empty()) error(row, reason);
                if (row.below.empty()) error(row, "nothing stands below it");
                readSteps(row.below, step.steps);
                if (i + 1 < rows.size() && rows[i + 1].text == "else:") {
                    ++i;
                    if (rows[i].below.empty()) error(rows[i], "nothing stands below it");
                    readSteps(rows[i].below, step.others);
                }
                steps.push_back(std::move(step));
            } else if (text == "else:" || text == "too poor:") {
                error(row, text == "else:" ? "else: follows what stands below an if"
                                           : "too poor: stands below an answer with a price, at its end");
            } else {
                error(row, "wanted a line with its number, an answer, a direction in [ ], an if or a ->");
            }
        }
    }

    void refuseBelow(const Row& row) {
        if (!row.below.empty())
            error(row.below[0], "only answers, if, else and too poor have something below them");
    }

    void readDirection(const Row& row, std::vector<ScriptStep>& steps) {
        refuseBelow(row);
        if (row.text.back() != ']' || row.text.size() < 3) return error(row, "a direction ends with ]");
        std::string reason;
        steps.push_back(ScriptDirection::read(row.text.substr(1, row.text.size() - 2), row.number,
                                              script_.mentions, reason));
        if (reason.empty()) return;
        error(row, reason);
        steps.pop_back();
    }

    void readNumbered(const Row& row, std::vector<ScriptStep>& steps) {
        size_t blank = row.text.find(' ');
        auto number = Text::parse<int>(row.text.substr(0, blank));
        if (!number || *number < 1 || blank == row.text.npos)
            return error(row, "wanted \"4 Captain: text\" or \"4 > answer\"");
        if (!numbers_.insert(*number).second)
            error(row, "the number " + std::to_string(*number) + " is used twice in this conversation");
        std::string rest = row.text.substr(blank + 1);
        ScriptStep step{.row = row.number, .number = *number};
        if (rest.starts_with("> ")) {
            readAnswer(row, rest.substr(2), step);
            steps.push_back(std::move(step));
            return;
        }
        readLine(row, rest, step);
        steps.push_back(std::move(step));
        for (const Row& answer : row.below)
            if (answer.text.find(" > ") == answer.text.npos)
                return error(answer, "only answers stand indented below a line");
        readSteps(row.below, steps);
    }

    void readAnswer(const Row& row, const std::string& text, ScriptStep& step) {
        step.kind = ScriptStep::Kind::Answer;
        std::string words = text;
        if (size_t open = text.rfind(" ("); open != text.npos && text.ends_with(" gold)")) {
            step.price = Text::parse<int>(text.substr(open + 2, text.size() - open - 8)).value_or(0);
            if (step.price < 1) error(row, "a price is a number of gold: (50 gold)");
            words = text.substr(0, open);
        }
        step.text = readText(row, words);
        std::vector<Row> below = row.below;
        bool hasTooPoor = !below.empty() && below.back().text == "too poor:";
        if (hasTooPoor) {
            readSteps(below.back().below, step.others);
            below.pop_back();
        }
        if (step.price && step.others.empty())
            error(row, "an answer with a price needs a \"too poor:\" below it, with what is said then");
        if (!step.price && hasTooPoor) error(row, "nobody is too poor for an answer without a price");
        readSteps(below, step.steps);
    }

    // "Captain (happy, waves): text"
    void readLine(const Row& row, const std::string& text, ScriptStep& step) {
        size_t colon = text.find(": ");
        if (colon == text.npos) return error(row, "wanted somebody who speaks: \"4 Captain: text\"");
        std::string head = text.substr(0, colon);
        std::vector<std::string> notes;
        if (size_t open = head.find(" ("); open != head.npos && head.ends_with(')')) {
            notes = Text::split(head.substr(open + 2, head.size() - open - 3), ", ");
            head.resize(open);
        }
        step.text = readText(row, text.substr(colon + 2));
        if (head == "Postcard" || head == "Picture") {
            bool isCard = head == "Postcard";
            step.kind = isCard ? ScriptStep::Kind::Postcard : ScriptStep::Kind::Picture;
            if (notes.size() != 1)
                return error(row, head + " needs its picture: \"" + head + " (nora_1): text\"");
            step.picture = notes[0];
            script_.mentions.push_back({isCard ? Kind::Postcard : Kind::Picture, notes[0], row.number});
            return;
        }
        auto speakers = ScriptWords::speakers();
        step.speaker = ScriptWords::find(speakers, head);
        if (!step.speaker) {
            speakers.insert(speakers.end(), {"Postcard", "Picture"});
            error(row, "nobody is called " + head + ScriptWords::hint(head, speakers));
        }
        for (auto& note : notes) {
            if (int mood = ScriptWords::find(ScriptWords::moods(), note)) {
                step.mood = mood;
            } else if (ScriptWords::find(ScriptWords::gestures(), note)) {
                step.gesture = note;
            } else {
                std::vector<std::string> words = ScriptWords::moods();
                words.insert(words.end(), ScriptWords::gestures().begin(), ScriptWords::gestures().end());
                error(row, "there is no mood or gesture \"" + note + "\"" + ScriptWords::hint(note, words));
            }
        }
    }

    std::vector<StoryScript::Problem>& problems_;
    StoryScript script_;
    std::set<int> numbers_; // of the present conversation
};

}

StoryScript StoryScript::read(const std::string& text, std::vector<Problem>& problems) {
    return ScriptReader(problems).read(text);
}

}
