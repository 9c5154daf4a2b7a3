/*
 * Turns the words of the command line into settings and acts, and then starts the game with them.
 * parse() comes first: it matches each word against options(), which write into the fields, or
 * against the acts that hasOptionOf() lets through. play() then prints the help or hands the
 * filled object to a GameRun. Parsing, the suggestions for a mistyped word and the help all ask
 * the same two virtual functions, so a derived class that extends them changes all three together.
 */
#include "main/Arguments.h"

#include "core/util/StringTools.h"
#include "engine/base/Error.h"
#include "main/GameRun.h"

namespace game {

// The list is built anew at each call, and its readers write to this very object, so it must not
// outlive it. A reader gives null for a good value, otherwise the words that follow "needs" in the
// error.
std::vector<Option> Arguments::options() {
    auto size = [this](const std::string& value) {
        auto sides = Text::split(value, "x");
        for (auto& side : sides)
            if (Text::parse<int>(side).value_or(0) < 1 || Text::parse<int>(side) > 8192) sides.clear();
        if (sides.size() != 2) return "width and height in pixels, like 1280x720";
        width = *Text::parse<int>(sides[0]);
        height = *Text::parse<int>(sides[1]);
        // The cast gives both returns of the lambda one type, const char*; a bare nullptr would
        // not compile beside the text.
        return (const char*)(nullptr);
    };
    auto notch = [this](const std::string& value) {
        auto sides = Text::split(value, ",");
        bool isGood = sides.size() == safe.size();
        for (size_t i = 0; isGood && i < sides.size(); ++i) {
            // What is no number becomes -1 and so fails the next test. Sides before the bad one
            // are stored by then, but parse() throws and the game doesn't start with them.
            safe[i] = Text::parse<int>(sides[i]).value_or(-1);
            isGood = safe[i] >= 0;
        }
        return isGood ? nullptr : "four numbers of pixels: left, bottom, right, top";
    };
    return {
        Option::flag("--headless", "no window; each frame is one fixed step, as fast as can be", isHeadless),
        Option::number("--frames", "N", "ends after so many frames", frames),
        {"--size", "1280x720", "of the screen", size},
        {"--safe", "100,0,100,0", "what a notch takes of it: left, bottom, right, top", notch},
        Option::text("--data", "FOLDER",
                     "where progress is kept; headless without it: a new player, not kept", data),
        Option::text("--server", "ADDRESS",
                     "plays against this one, see docs/server.md; headless it waits for answers alone",
                     server),
        Option::flag("--offline", "no server, and the device says that it has no network", isOffline),
        Option::flag("--help", "shows this", wantsHelp_),
    };
}

bool Arguments::hasOptionOf(const Act& act) const {
    return act.option == "--language" || act.option == "--link";
}

std::shared_ptr<Act> Arguments::actOf(const std::string& option) const {
    auto acts = Act::all();
    // An act that exists but isn't let through by hasOptionOf() counts as unknown, just like a
    // misspelt one.
    auto found = std::ranges::find(acts, option, &Act::option);
    return found == acts.end() || !hasOptionOf(**found) ? nullptr : *found;
}

void Arguments::refuse(const std::string& word) {
    std::vector<std::string> known;
    for (auto& option : options()) known.push_back(option.name);
    for (auto& act : Act::all())
        if (!act->option.empty() && hasOptionOf(*act)) known.push_back(act->option);
    std::string nearest = StringTools::nearest(word, known, 1)[0];
    // Up to three edits count as a slip: "--frame" is one letter away from "--frames", so that is
    // suggested. Anything further off gets the pointer to --help.
    throw Error("unknown option " + word +
                (StringTools::levensteinDistance(word, nearest) < 4 ? "; did you mean " + nearest + "?"
                                                                    : "; --help lists them all"));
}

void Arguments::parse(const std::vector<std::string>& words) {
    auto options = this->options();
    for (auto word = words.begin(); word != words.end(); ++word) {
        auto option = std::ranges::find(options, *word, &Option::name);
        auto act = option == options.end() ? actOf(*word) : nullptr;
        if (!act && option == options.end()) refuse(*word);
        bool takesValue = act ? !act->arguments().empty() : !option->value.empty();
        // A word that begins with two dashes is not taken as a value: in "--frames --headless" the
        // value stays empty and --headless is read next. A single dash, as in "-5", passes as a
        // value.
        bool isNextOurs = takesValue && word + 1 != words.end() && !word[1].starts_with("--");
        std::string name = *word, value = isNextOurs ? *++word : "";
        // One thing may have blanks in it; of several each is a word.
        bool isOne = !act || act->arguments().size() < 2;
        while (!isOne && isNextOurs && word + 1 != words.end() && !word[1].starts_with("--"))
            value += " " + *++word;
        // The hook hears of the value before it is tested, so an override may see one that is
        // refused right after.
        take(name, value);
        if (act) {
            // No value gives an empty list, not a list with one empty word. For an act with
            // several arguments "a b" becomes two words.
            act->take(value.empty() ? std::vector<std::string>()
                      : isOne       ? std::vector{value}
                                    : Text::split(value, " "));
            acts.push_back(act);
            continue;
        }
        // With "--size 5" this reads: --size needs width and height in pixels, like 1280x720, not
        // 5.
        if (auto* right = option->read(value))
            throw Error(option->name + " needs " + right + (value.empty() ? "" : ", not " + value));
    }
    // Runs after the last word, so the order in which options were given doesn't matter to it.
    check();
}

std::vector<std::shared_ptr<Act>> Arguments::actsOf(Act::When when) const {
    std::vector<std::shared_ptr<Act>> found;
    for (auto& act : acts)
        if (act->when == when) found.push_back(act);
    return found;
}

std::string Arguments::helpOf(const Act& act, std::string name) {
    for (auto& argument : act.arguments()) name += " " + Text::upper(argument.name);
    return Text::format("  {0,-20} {1}\n", name, act.help);
}

std::string Arguments::help() {
    std::string text = "Options:\n";
    for (auto& option : options())
        text += Text::format("  {0,-20} {1}\n", option.name + " " + option.value, option.help);
    for (auto& act : Act::all())
        if (!act->option.empty() && hasOptionOf(*act)) text += helpOf(*act, act->option);
    return text;
}

bool Arguments::play() {
    // Help takes the place of the run, but parse() has already thrown if another word was wrong.
    if (!wantsHelp_) return run();
    std::fputs(help().c_str(), stdout);
    return true;
}

bool Arguments::run() { return GameRun(*this).play(); }

}
