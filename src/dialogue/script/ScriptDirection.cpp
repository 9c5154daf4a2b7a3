/*
 * Reads one direction of a script into a step whose text is a command for the sequencer. The first
 * word decides how the rest is read: a speaker comes first, then camera, build, play, remember and
 * give, then the table of plain directions, and last the sequencer's own command classes. What a
 * direction names is noted with its row; one that doesn't fit gives an error and no step.
 * DayBuilder finds and rewrites steps by the exact text of their commands, so a change of that
 * text has to be made there, too.
 */
#include "dialogue/script/ScriptDirection.h"

#include "core/util/StringTools.h"
#include "dialogue/script/ScriptWords.h"
#include "dialogue/sequencer/SequencerCommand.h"
#include "engine/base/Text.h"

namespace game {

namespace {

using Kind = ScriptNotes::Kind;

// A direction that is no more than a word with at most one word behind it. The flags go into the
// step as they are, and `mentions` is the kind under which the word behind is noted.
struct Direction {
    const char* word;
    const char* command; // {0} is what follows the word
    bool showsIsland = false, remembers = false;
    std::optional<Kind> mentions = {};
};
// A {0} in the command also makes read() demand exactly one word more; without it the direction
// must stand alone. DayBuilder looks for several of these texts, such as Day(), Night(),
// CircleBlackOut(true) and the starts of Delay and SwitchMusic.
constexpr Direction directions[] = {
    {"show", "ShowThing({0})", false, false, Kind::Prop},
    {"hide", "HideThing({0})", false, false, Kind::Prop},
    {"stop", "OneShotAnimDestroy({0})", true, false, Kind::Show},
    {"ask", "TextInput(Text Field UI,{0},{0})", false, true, Kind::Remembered},
    {"sound", "Sound({0})", false, false, Kind::Sound},
    {"music", "SwitchMusic({0})", false, false, Kind::Music},
    {"wait", "Delay({0})"},
    {"dark", "CircleBlackOut(true)", true},
    {"light", "CircleBlackOut(false)", true},
    {"level", "StartInGame()"},
    {"night", "Night()", true},
    {"day", "Day()", true},
};
// The order matters: read() takes the first three as moves that need a place. "comes" may have
// one, and "leaves" has none.
constexpr std::pair<const char*, const char*> moves[] = {
    {"walks", "WalkTo"}, {"runs", "RunTo"}, {"turns", "TurnTo"}, {"comes", "Comes"}, {"leaves", "Leaves"}};

// Used for hints only. The first five have branches of their own in read() and aren't in the
// table, so a new branch needs its word here.
std::vector<std::string> allWords() {
    std::vector<std::string> words{"build", "camera", "play", "remember", "give"};
    for (auto& direction : directions) words.push_back(direction.word);
    for (auto& speaker : ScriptWords::names()) words.push_back(speaker);
    return words;
}

// "gull" for SequencerCommandGull; empty: there is no such command.
std::string commandNamed(const std::string& word) {
    // Compares in lower case but returns the name as the class spells it: "gull" gives "Gull",
    // while "Gull" in a script finds nothing.
    constexpr std::string_view start = "SequencerCommand";
    for (const Type* type : Type::of<SequencerCommand>().subtypes())
        if (type->canMake() && type->name().starts_with(start))
            if (std::string name = type->name().substr(start.size()); Text::lower(name) == word) return name;
    return "";
}

std::vector<std::string> waysToMove() {
    std::vector<std::string> words;
    for (auto& move : moves) words.push_back(move.first);
    return words;
}

}

// The title keeps the direction as it was written, while the text becomes the command. Since
// speakers are tried first, a direction with the same word as a speaker would never be reached.
std::optional<ScriptStep> ScriptDirection::read(const std::string& whole, int row, ScriptNotes& notes) {
    ScriptStep step{.kind = ScriptStep::Kind::Direction, .row = row, .title = "[" + whole + "]"};
    std::string text = whole;
    // Cut off before the words are counted, or it would be one word too many: [wait 1, meanwhile]
    // goes on as "wait 1" with a count of 2. The 11 is the length of ", meanwhile".
    if (text.ends_with(", meanwhile")) {
        step.isMeanwhile = true;
        text.resize(text.size() - 11);
    }
    std::vector<std::string> words = Text::split(text, " ");
    std::string rest = text.size() > words[0].size() ? text.substr(words[0].size() + 1) : "";
    size_t count = words.size();
    auto refuse = [&](const std::string& reason) -> std::optional<ScriptStep> {
        notes.error(row, reason);
        return {};
    };

    // The number found counts from one, and 0 means nobody; hence the -1 for the person's record.
    if (int person = ScriptWords::find(ScriptWords::names(), words[0])) {
        std::string id = ScriptWords::people[person - 1].id, verb = count > 1 ? words[1] : "";
        step.showsIsland = true;
        step.performer = person;
        auto move = std::ranges::find_if(moves, [&](auto& one) { return verb == one.first; });
        bool sitsAt = verb == "sits" && count == 4 && words[2] == "at";
        // For an unknown verb `move` is the end of the table, at 5, so this is false and the verb
        // is taken as an action below. "comes" needs a place only when more words follow it.
        bool goesTo = move - moves < 3 || (verb == "comes" && count > 2);
        if (sitsAt) {
            step.text = "SitsAt(" + id + "," + words[3] + ")";
            notes.mention(Kind::Thing, words[3], row);
        } else if (move == std::end(moves)) {
            // An action has one or two words after the speaker. "sits" without "at" and a thing
            // lands here as well.
            if (count < 2 || count > 3)
                return refuse("nobody can do \"" + verb + "\"" + StringTools::didYouMean(verb, waysToMove()));
            notes.mention(Kind::Move, rest, row, {id});
            step.text = "Action(" + id + "," + ScriptWords::moveOf(rest) + ")";
        } else if (goesTo ? count != 4 || words[2] != "to" : count != 2) {
            return refuse(verb + (goesTo ? " to a place: [" + words[0] + " " + verb + " to pier]"
                                         : " stands alone: [" + words[0] + " " + verb + "]"));
        } else {
            // With "to pier" behind "walks" this gives WalkTo(id,pier). The place is in lower case
            // in the command, but noted as it was written.
            step.text = move->second + ("(" + id) + (goesTo ? "," + Text::lower(words[3]) : "") + ")";
            // A person can be the goal, too, and isn't a thing to be noted.
            if (goesTo && !ScriptWords::find(ScriptWords::names(), words[3]))
                notes.mention(Kind::Thing, words[3], row);
        }
        return step;
    }
    if (words[0] == "camera") {
        step.showsIsland = true;
        // Divided at the comma: "pier, near" becomes CameraTo(pier,near), and "pier" alone
        // CameraTo(pier). DayBuilder counts on this form when it looks for a near view or adds
        // "now" as the third word.
        std::vector<std::string> parts = Text::split(rest, ", ");
        const std::string& place = parts[0];
        std::string distance = parts.size() == 2 ? parts[1] : "";
        if (place.empty() || place.find(' ') != place.npos || parts.size() > 2 ||
            (parts.size() == 2 && distance != "close" && distance != "near" && distance != "far"))
            return refuse("the camera goes to one place: [camera pier], [camera pier, near], [camera pier, "
                          "close], [camera pier, far], [camera back]");
        if (place != "back" && !ScriptWords::find(ScriptWords::names(), place))
            notes.mention(Kind::View, place, row);
        step.text = "CameraTo(" + Text::lower(place) + (distance.empty() ? ")" : "," + distance + ")");
        return step;
    }
    if (words[0] == "build") {
        step.showsIsland = true;
        bool isItself = rest == "by itself";
        // "build by itself" has three words as well, so it must be kept out here, or "by" would be
        // taken for a thing and "itself" for its state.
        if (count == 3 && !isItself) {
            notes.mention(Kind::Thing, words[1], row, {words[2]});
            step.text = "BuildObject(" + words[1] + "," + words[2] + ")";
            return step;
        }
        if (!rest.empty() && !isItself)
            return refuse("wanted [build], [build by itself] or [build perch restored]");
        // Only a placeholder: setBuild in DayBuilder puts the command in its place, since what is
        // built depends on the quest.
        step.text = rest.empty() ? buildStep : buildItselfStep;
        return step;
    }
    if (words[0] == "play") {
        if (count != 4 || words[2] != "at") return refuse("wanted [play splash at fountain]");
        notes.mention(Kind::Show, words[1], row);
        notes.mention(Kind::Thing, words[3], row);
        step.showsIsland = true;
        step.text = "OneShotAnimSpawn(iso," + words[1] + "," + words[1] + "," + words[3] + ")";
        return step;
    }
    if (words[0] == "remember") {
        // Only a whole number can be added; "+" with anything else is refused below, since it
        // isn't "=" either. [remember boots + 1] becomes AddVariable(boots,1).
        bool isSum = count == 4 && words[2] == "+" && Text::parse<int>(words[3]);
        if (!isSum && (count != 4 || words[2] != "="))
            return refuse("wanted [remember doll = bought] or [remember boots + 1]");
        notes.mention(Kind::Remembered, words[1], row);
        step.remembers = true;
        step.text = (isSum ? "AddVariable(" : "SetVariable(") + words[1] + "," + words[3] + ")";
        return step;
    }
    if (words[0] == "give") {
        // Nothing but a whole number above zero is accepted, so gold can't be taken away by a
        // direction.
        auto gold = count == 3 && words[2] == "gold" ? Text::parse<int>(words[1]) : std::nullopt;
        if (!gold || *gold <= 0) return refuse("wanted [give 50 gold]");
        step.text = "GiveGold(" + words[1] + ",{0})"; // the next line's key comes later
        return step;
    }
    // The table goes before the command classes: a class with the same name as one of its words is
    // never looked up.
    auto direction = std::ranges::find_if(directions, [&](auto& one) { return words[0] == one.word; });
    if (std::string command = direction == std::end(directions) ? commandNamed(words[0]) : "";
        !command.empty()) {
        // The words behind the name become the arguments in their order, divided by commas.
        // Neither their count nor their meaning is checked here.
        words.erase(words.begin());
        step.showsIsland = true;
        step.text = command + "(" + Text::join(words, ",") + ")";
        return step;
    }
    if (direction == std::end(directions)) {
        // With no similar word to suggest, the error lists all words there are.
        std::string hint = StringTools::didYouMean(words[0], allWords());
        return refuse("there is no direction \"" + words[0] + '"' +
                      (hint.empty() ? "; there are " + Text::join(allWords(), ", ") : hint));
    }
    std::string command = direction->command;
    bool wants = command.find("{0}") != command.npos;
    if (count != (wants ? 2 : 1))
        return refuse("[" + words[0] + "] " + (wants ? "needs one word more" : "stands alone"));
    // Parts of a second are allowed: [wait 0.8] becomes Delay(0.8).
    if (words[0] == "wait" && !Text::parse<double>(rest)) return refuse("wanted seconds: [wait 1]");
    if (direction->mentions) notes.mention(*direction->mentions, rest, row);
    step.text = Text::replace(command, "{0}", rest);
    step.showsIsland = direction->showsIsland;
    step.remembers = direction->remembers;
    return step;
}

}
