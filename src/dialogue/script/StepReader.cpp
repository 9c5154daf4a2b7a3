/*
 * Turns the rows of a conversation into a tree of steps. read() picks a method by how a row
 * begins, and those for conditions, lines and answers call read() again for what stands below.
 * Steps are added to the list passed in, while mistakes go to the shared notes and reading goes on
 * with the next row. The numbers already used are kept in the object, so each conversation needs a
 * new one.
 */
#include "dialogue/script/StepReader.h"

#include "core/util/StringTools.h"
#include "dialogue/script/ScriptCondition.h"
#include "dialogue/script/ScriptDirection.h"
#include "dialogue/script/ScriptWords.h"
#include "engine/base/Text.h"

namespace game {

using Kind = ScriptNotes::Kind;

void StepReader::read(std::span<const ScriptRow> rows, std::vector<ScriptStep>& steps) {
    for (size_t i = 0; i < rows.size(); ++i) {
        const ScriptRow& row = rows[i];
        const std::string& text = row.text;
        // isdigit is undefined for a negative char, which letters beyond ASCII can be; hence the
        // cast.
        if (std::isdigit(static_cast<unsigned char>(text[0]))) {
            readNumbered(row, steps);
        } else if (text[0] == '[') {
            readDirection(row, steps);
        } else if (text.starts_with("-> ")) {
            readJump(row, steps);
        } else if (text.starts_with("if ") && text.ends_with(':')) {
            bool hasElse = i + 1 < rows.size() && rows[i + 1].text == "else:";
            // ++i also steps over the else: row, which would otherwise be met next and refused as
            // one without an if.
            readCondition(row, hasElse ? &rows[++i] : nullptr, steps);
        } else if (text == "else:") {
            error(row, "else: follows what stands below an if");
        } else if (text == "too poor:") {
            error(row, "too poor: stands below an answer with a price, at its end");
        } else {
            error(row, "wanted a line with its number, an answer, a direction in [ ], an if or a ->");
        }
    }
}

void StepReader::readCondition(const ScriptRow& row, const ScriptRow* otherwise,
                               std::vector<ScriptStep>& steps) {
    ScriptStep step{.kind = ScriptStep::Kind::Condition, .row = row.number};
    // Cuts "if " in front and the colon behind, 4 characters together: "if gold:" has 8 and leaves
    // the 4 of "gold".
    step.text = ScriptCondition::toLua(row.text.substr(3, row.text.size() - 4), row.number, notes_);
    for (auto* branch : {&row, otherwise}) {
        if (!branch) continue;
        if (branch->below.empty()) error(*branch, "nothing stands below it");
        // What stands below the if goes to steps, what stands below else: to others. Without an
        // else: others stays empty.
        read(branch->below, branch == &row ? step.steps : step.others);
    }
    steps.push_back(std::move(step));
}

void StepReader::readJump(const ScriptRow& row, std::vector<ScriptStep>& steps) {
    refuseBelow(row);
    std::string target = row.text.substr(3);
    // "end" and numbers aren't names of talks, so only other targets are mentioned. Whether a
    // number exists isn't checked here.
    if (target != "end" && !Text::parse<int>(target)) notes_.mention(Kind::Talk, target, row.number);
    steps.push_back({.kind = ScriptStep::Kind::Jump, .row = row.number, .text = target});
}

void StepReader::refuseBelow(const ScriptRow& row) {
    if (!row.below.empty())
        error(row.below[0], "only answers, if, else and too poor have something below them");
}

void StepReader::readDirection(const ScriptRow& row, std::vector<ScriptStep>& steps) {
    refuseBelow(row);
    // "[]" has both brackets but nothing between them, hence at least 3 characters.
    if (row.text.back() != ']' || row.text.size() < 3) return error(row, "a direction ends with ]");
    auto step = ScriptDirection::read(row.text.substr(1, row.text.size() - 2), row.number, notes_);
    // A direction that can't be read leaves no step behind.
    if (step) steps.push_back(std::move(*step));
}

void StepReader::readNumbered(const ScriptRow& row, std::vector<ScriptStep>& steps) {
    size_t blank = row.text.find(' ');
    auto number = Text::parse<int>(row.text.substr(0, blank));
    // A lone "4" parses well, since substr takes the whole text when there is no blank; it is
    // refused here, before blank + 1 is used.
    if (!number || *number < 1 || blank == row.text.npos)
        return error(row, "wanted \"4 Captain: text\" or \"4 > answer\"");
    // Nested rows go through the same object, so a number can't come back deep below another
    // answer either. The step is kept all the same.
    if (!numbers_.insert(*number).second)
        error(row, "the number " + std::to_string(*number) + " is used twice in this conversation");
    std::string rest = row.text.substr(blank + 1);
    ScriptStep step{.row = row.number, .number = *number};
    bool isAnswer = rest.starts_with("> ");
    if (isAnswer)
        readAnswer(row, rest.substr(2), step);
    else
        readLine(row, rest, step);
    steps.push_back(std::move(step));
    // readAnswer has already read what stands below an answer.
    if (isAnswer) return;
    for (const ScriptRow& answer : row.below)
        if (answer.text.find(" > ") == answer.text.npos)
            return error(answer, "only answers stand indented below a line");
    read(row.below, steps);
}

void StepReader::readAnswer(const ScriptRow& row, const std::string& text, ScriptStep& step) {
    step.kind = ScriptStep::Kind::Answer;
    std::string words = text;
    // The last bracket counts, so earlier ones stay in the text.
    if (size_t open = text.rfind(" ("); open != text.npos && text.ends_with(" gold)")) {
        // The 8 is " (" and " gold)" together: "Yes (50 gold)" has 13 characters with the bracket
        // at 3, and 13 - 3 - 8 leaves the 2 of "50". An unreadable price becomes 0 and is refused
        // below.
        step.price = Text::parse<int>(text.substr(open + 2, text.size() - open - 8)).value_or(0);
        if (step.price < 1) error(row, "a price is a number of gold: (50 gold)");
        words = text.substr(0, open);
    }
    step.text = notes_.checkText(row.number, words);
    std::span<const ScriptRow> below = row.below;
    // Only the last row counts. It is taken off before the others are read, because read() refuses
    // a "too poor:" wherever it meets one.
    bool hasTooPoor = !below.empty() && below.back().text == "too poor:";
    if (hasTooPoor) {
        read(below.back().below, step.others);
        below = below.first(below.size() - 1);
    }
    // Looks at the steps and not at hasTooPoor, so a "too poor:" with nothing below it is noted as
    // well.
    if (step.price && step.others.empty())
        error(row, "an answer with a price needs a \"too poor:\" below it, with what is said then");
    if (!step.price && hasTooPoor) error(row, "nobody is too poor for an answer without a price");
    read(below, step.steps);
}

// "Captain (happy, waves): text"
void StepReader::readLine(const ScriptRow& row, const std::string& text, ScriptStep& step) {
    // The first ": " ends the name, so the text may have colons of its own.
    size_t colon = text.find(": ");
    if (colon == text.npos) return error(row, "wanted somebody who speaks: \"4 Captain: text\"");
    std::string name = text.substr(0, colon);
    std::vector<std::string> notes;
    if (size_t open = name.find(" ("); open != name.npos && name.ends_with(')')) {
        // "Captain (happy, waves)" gives happy and waves. This must come before resize, which cuts
        // the bracket off the name.
        notes = Text::split(name.substr(open + 2, name.size() - open - 3), ", ");
        name.resize(open);
    }
    step.text = notes_.checkText(row.number, text.substr(colon + 2));
    bool isCard = name == "Postcard";
    // Postcard and Picture are no people: their one note names the picture, while a speaker's
    // notes are moods and gestures.
    if (!isCard && name != "Picture") return readSpeaker(row, name, notes, step);
    step.kind = isCard ? ScriptStep::Kind::Postcard : ScriptStep::Kind::Picture;
    if (notes.size() != 1) return error(row, name + " needs its picture: \"" + name + " (nora_1): text\"");
    step.picture = notes[0];
    notes_.mention(isCard ? Kind::Postcard : Kind::Picture, notes[0], row.number);
}

void StepReader::readSpeaker(const ScriptRow& row, const std::string& name,
                             const std::vector<std::string>& notes, ScriptStep& step) {
    auto speakers = ScriptWords::names();
    // The place counts from 1, hence the - 1 where people is used below.
    step.speaker = ScriptWords::find(speakers, name);
    if (!step.speaker) {
        // Added only after the search, so that the hint can offer them without their being taken
        // for speakers.
        speakers.insert(speakers.end(), {"Postcard", "Picture"});
        error(row, "nobody is called " + name + StringTools::didYouMean(name, speakers));
    } else if (!ScriptWords::people[step.speaker - 1].shown) {
        error(row, name + " has no face: what she says stands below a picture");
    }
    for (auto& note : notes) {
        if (int mood = ScriptWords::find(ScriptWords::moods(), note)) {
            // A mood is kept as its place in the list, a gesture as the word itself. Of several
            // moods or gestures the last one wins.
            step.mood = mood;
        } else if (ScriptWords::find(ScriptWords::gestures(), note)) {
            step.gesture = note;
        } else {
            std::vector<std::string> words = ScriptWords::moods();
            words.insert(words.end(), ScriptWords::gestures().begin(), ScriptWords::gestures().end());
            error(row, "there is no mood or gesture \"" + note + "\"" + StringTools::didYouMean(note, words));
        }
    }
}

}
