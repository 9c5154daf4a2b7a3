/*
 * Cuts a sequence at ";" and makes a SequencerCommandInfo of each piece. The name comes from the
 * words before the first bracket or mark, the arguments from the brackets, and the time, the line
 * count and the end message from the marks behind them. Mistakes are logged, and only a piece with
 * more than two words before its first mark is dropped.
 */
#include "dialogue/sequencer/SequencerCommandParser.h"

#include "core/log/DebugConsole.h"
#include "core/util/StringTools.h"
#include "dialogue/sequencer/SequencerCommandFactory.h"
#include "engine/base/Text.h"

namespace game {

namespace {

constexpr std::string_view endMessageMark = "->Message(", blanks = " \t\r\n";

std::vector<std::string> trimmed(std::vector<std::string> pieces) {
    for (auto& piece : pieces) piece = Text::trim(piece);
    return pieces;
}

std::vector<std::string> wordsOf(const std::string& text) {
    std::vector<std::string> words;
    for (size_t start = 0, end; (start = text.find_first_not_of(blanks, start)) != text.npos; start = end) {
        // The last word has no blank behind it; the search then gives npos, which is cut down to
        // the size of the text.
        end = std::min(text.find_first_of(blanks, start), text.size());
        words.push_back(text.substr(start, end - start));
    }
    return words;
}

// The text up to the next bracket or mark.
std::string upToMark(const std::string& text, size_t start) {
    // npos is the greatest size_t, so the minimum is the nearest mark, and without a mark the rest
    // of the text is taken.
    size_t end = std::min(text.find_first_of("()@#", start), text.find(endMessageMark, start));
    return Text::trim(text.substr(start, end - start));
}

// Some names are two words: "Abandon Quest".
std::string nameOf(const std::vector<std::string>& words) {
    std::string all = Text::join(words, "");
    // "Abandon Quest" is tried as "AbandonQuest". "required Fade" is tried as "requiredFade",
    // which no class serves, and so becomes "Fade". The words must not be empty because of back().
    return SequencerCommandFactory::findSequencerCommandType(all) ? all : words.back();
}

// A mistake that is told: what follows the first mark is taken for them.
std::vector<std::string> argumentsWithoutBrackets(const std::string& command) {
    // "Delay@2" has no brackets, so "2" becomes its argument and not its time.
    size_t first = std::min(command.find_first_of("@#"), command.find(endMessageMark));
    if (first == command.npos) return {};
    size_t length = command[first] == '-' ? endMessageMark.size() : 1;
    return trimmed(Text::split(upToMark(command, first + length), ","));
}

std::optional<SequencerCommandInfo> parseCommand(const std::string& command, const std::string& sequence) {
    std::vector<std::string> words = wordsOf(upToMark(command, 0));
    if (words.size() > 2) {
        DebugConsole::log("Parlivo: Sequence syntax error: " + command, LogType::Warning);
        return {};
    }
    SequencerCommandInfo info;
    // Without words the name stays empty, and the info is still given back.
    if (!words.empty()) {
        info.commandName = nameOf(words);
        info.required = Text::lower(words[0]) == "required";
    }
    size_t bracket = command.find('('), end = command.find(')');
    // The bracket of "->Message(" opens no arguments, so "Wait->Message(x)" counts as having none.
    // Without any "(" the position is npos and the comparison fails.
    bool hasBrackets = bracket < end && !command.substr(0, bracket + 1).ends_with(endMessageMark);
    info.args = hasBrackets ? trimmed(Text::split(command.substr(bracket + 1, end - bracket - 1), ","))
                            : argumentsWithoutBrackets(command);

    std::string bad;
    auto take = [&](std::string_view mark, const char* complaint) -> std::string {
        // With brackets the search starts at ")", so a "#" among the arguments, as in the colour
        // "#000000", is not taken for a mark. Without brackets any mark found is reported as bad
        // and gives nothing, since its text already went into the arguments.
        size_t place = command.find(mark, hasBrackets ? end : 0);
        if (place == command.npos) return {};
        std::string value = hasBrackets ? upToMark(command, place + mark.size()) : "";
        if (value.empty()) bad += complaint;
        return value;
    };
    std::string start = take("@", "(bad @)"), entries = take("#", "(bad #)");
    info.endMessage = take(endMessageMark, "(bad ->Message)");
    // "@3" gives the time 3; "@faded" is no number, so the time becomes infinite and the command
    // waits for the message "faded".
    if (auto seconds = StringTools::floatTryParse(start)) {
        info.time = *seconds;
    } else if (!start.empty()) {
        info.time = INFINITY;
        info.message = start;
    }
    if (auto count = Text::parse<int>(entries))
        info.durationEntries = *count;
    else if (!entries.empty())
        DebugConsole::log("Bad duration " + sequence, LogType::Error);
    if (!bad.empty()) DebugConsole::log("Bad sequence" + bad + ": " + command, LogType::Error);
    return info;
}

}

std::vector<SequencerCommandInfo> SequencerCommandParser::parse(const std::string& sequence) {
    std::vector<SequencerCommandInfo> commands;
    if (sequence.empty()) return commands;
    for (const std::string& command : trimmed(Text::split(sequence, ";")))
        if (auto info = parseCommand(command, sequence)) commands.push_back(std::move(*info));
    return commands;
}

}
