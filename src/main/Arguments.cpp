#include "main/Arguments.h"

#include "core/util/StringTools.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "main/Workshop.h"

namespace game {

namespace {

// Reads a value. Gives null, or what would have been right.
using Read = const char* (*)(Arguments& arguments, const std::string& value);

template<auto member> const char* flag(Arguments& arguments, const std::string&) {
    arguments.*member = true;
    return nullptr;
}

template<auto member> const char* text(Arguments& arguments, const std::string& value) {
    arguments.*member = value;
    return value.empty() ? "a name" : nullptr;
}

template<auto member> const char* number(Arguments& arguments, const std::string& value) {
    auto& place = arguments.*member;
    using Number = std::remove_reference_t<decltype(place)>;
    place = Text::parse<Number>(value).value_or(0);
    if (place > 0 && std::isfinite(double(place))) return nullptr;
    return std::is_integral_v<Number> ? "a whole number above 0" : "a number above 0";
}

const char* size(Arguments& arguments, const std::string& value) {
    auto sides = Text::split(value, "x");
    for (auto& side : sides)
        if (Text::parse<int>(side).value_or(0) < 1 || Text::parse<int>(side) > 8192) sides.clear();
    if (sides.size() != 2) return "width and height in pixels, like 1280x720";
    arguments.width = *Text::parse<int>(sides[0]);
    arguments.height = *Text::parse<int>(sides[1]);
    return nullptr;
}

const char* notch(Arguments& arguments, const std::string& value) {
    auto sides = Text::split(value, ",");
    bool isGood = sides.size() == arguments.safe.size();
    for (size_t i = 0; isGood && i < sides.size(); ++i) {
        arguments.safe[i] = Text::parse<int>(sides[i]).value_or(-1);
        isGood = arguments.safe[i] >= 0;
    }
    return isGood ? nullptr : "four numbers of pixels: left, bottom, right, top";
}

const char* picture(Arguments& arguments, const std::string& value) {
    arguments.shot = value;
    arguments.isHeadless = true;
    return value.ends_with(".png") ? nullptr : "a file that ends in .png";
}

const char* recording(Arguments& arguments, const std::string& value) {
    arguments.record = value;
    return value.ends_with(".wav") ? nullptr : "a file that ends in .wav";
}

const char* levels(Arguments& arguments, const std::string& value) {
    size_t slash = value.find('/'); // "buoys/4": a level of that live event
    arguments.pack = slash == value.npos ? "" : value.substr(0, slash);
    auto ends = Text::split(slash == value.npos ? value : value.substr(slash + 1), "-");
    arguments.hasLevel = true;
    arguments.firstLevel = Text::parse<int>(ends.front()).value_or(0);
    arguments.lastLevel = Text::parse<int>(ends.back()).value_or(0);
    bool isGood = ends.size() < 3 && arguments.firstLevel > 0 && arguments.firstLevel <= arguments.lastLevel;
    return isGood ? nullptr : "a number, or a range like 1-30, maybe of a live event: buoys/1-10";
}

const char* answers(Arguments& arguments, const std::string& value) {
    for (auto& answer : Text::split(value, ","))
        arguments.answers.push_back(Text::parse<int>(answer).value_or(0));
    return std::ranges::min(arguments.answers) > 0 ? nullptr : "numbers that count from 1, like 2,1";
}

const char* karma(Arguments& arguments, const std::string& value) {
    bool isGood = true;
    for (auto& one : Text::split(value, ",")) {
        arguments.karma.push_back(Text::parse<float>(one).value_or(NAN));
        isGood &= std::abs(arguments.karma.back()) <= 10;
    }
    return isGood ? nullptr : "numbers from -10 to 10, like -5,0,5";
}

const char* chooser(Arguments& arguments, const std::string& value) {
    arguments.chooser = value;
    bool isKnown = value == "search" || value == "estimate" || value == "hints" || value == "chance";
    return isKnown ? nullptr : "search, estimate, hints or chance";
}

const char* adaptivity(Arguments& arguments, const std::string& value) {
    arguments.adaptivity = Text::parse<int>(value).value_or(0);
    return arguments.adaptivity >= 1 && arguments.adaptivity <= 6 ? nullptr : "a version from 1 to 6";
}

const char* play(Arguments& arguments, const std::string& value) {
    arguments.play = Act::read(value);
    return value.empty() ? "acts" : nullptr;
}

const struct {
    std::string name, value; // without a value: a mere switch
    std::string help;
    Read read;
} options[] = {
    {"--headless", "", "no window; each frame is one fixed step, as fast as can be",
     flag<&Arguments::isHeadless>},
    {"--seed", "N", "the same chance in every run", number<&Arguments::seed>},
    {"--frames", "N", "ends after so many frames", number<&Arguments::frames>},
    {"--step", "SECONDS", "the length of every frame", number<&Arguments::step>},
    {"--scene", "NAME", "starts there, without the player's data: Showcase, for one",
     text<&Arguments::scene>},
    {"--size", "1280x720", "of the screen", size},
    {"--safe", "100,0,100,0", "what a notch takes of it: left, bottom, right, top", notch},
    {"--touches", "FILE", "plays touches: lines like \"60 tap 640 360\", by frame",
     text<&Arguments::touches>},
    {"--data", "FOLDER", "where progress is kept; headless without it: a new player, not kept",
     text<&Arguments::data>},
    {"--server", "ADDRESS", "plays against this one, see docs/server.md; headless it waits for answers alone",
     text<&Arguments::server>},
    {"--own-server", "PROGRAM",
     "what a game in a window brings along when there is no server; --server own does so without one",
     text<&Arguments::ownServer>},
    {"--offline", "", "no server, and the device says that it has no network", flag<&Arguments::isOffline>},
    {"--fresh", "", "takes shipped levels and parameters anew, also when their version is the old one",
     flag<&Arguments::isFresh>},
    {"--shot", "FILE.png", "a picture of the last frame, without a window", picture},
    {"--shot-at", "N", "a picture of this frame instead", number<&Arguments::shotAt>},
    {"--shot-every", "N", "many pictures instead, FILE-00000.png and so on, and each frame's time",
     number<&Arguments::shotEvery>},
    {"--shot-from", "EVENT",
     "the first one: launch, change (of scene), start, rest, move, win, loss, popup or talk, or loss+0.5 for "
     "later",
     text<&Arguments::shotFrom>},
    {"--shot-for", "SECONDS", "the last one; 1 without it", number<&Arguments::shotFor>},
    {"--record", "FILE.wav", "writes all that is heard, also without a window", recording},
    {"--level", "N", "plays this level; buoys/4 is one of a live event", levels},
    {"--board", "FILE", "a level text, played in place of that level's own", text<&Arguments::board>},
    {"--play", "ACTS",
     "what the player does, each act as soon as it can be done: \"swap 4,4 5,4; press Next\"", play},
    {"--no-lessons", "", "nothing is explained", flag<&Arguments::hasNoLessons>},
    {"--levels", "1-30", "for the bot; buoys/1-10 are those of a live event", levels},
    {"--bot", "", "the bot plays, as fast as can be; with --frames it plays what is seen",
     flag<&Arguments::isBot>},
    {"--games", "N", "how often it plays each level; prints a table", number<&Arguments::games>},
    {"--bands", "", "for the bot: writes into the texts of the levels how far the goals are as a rule",
     flag<&Arguments::writesBands>},
    {"--until-won", "", "for the bot: whenever its moves run out it gets more", flag<&Arguments::isUntilWon>},
    {"--karma", "LIST", "how much levels help, from -10 to 10; for the bot several, to be compared: -10,0,10",
     karma},
    {"--adaptivity", "N", "the way in which levels adapt to the player: 1 to 6, 5 is not at all", adaptivity},
    {"--chooser", "WHO",
     "finds the bot's swaps: search (on simulated boards), estimate (by what they hit), hints (what an idle "
     "player is shown) or chance",
     chooser},
    {"--slices", "", "for the bot: one colour of each level has become orange slices, as in the Orange Hunt",
     flag<&Arguments::hasSlices>},
    {"--boosts", "", "for the bot: how many more games in 100 each tool wins",
     flag<&Arguments::comparesTools>},
    {"--foresee", "", "for the bot: how often the simulated board is right about what a move does",
     flag<&Arguments::foresees>},
    {"--story", "", "for the bot: it plays the story to its last line, and tells how it went",
     flag<&Arguments::playsStory>},
    {"--shots", "FOLDER", "pictures of that story: of each quest's end, of what is built, and of postcards",
     text<&Arguments::shots>},
    {"--stars", "N", "for a new player, to try things out", number<&Arguments::stars>},
    {"--tools", "N", "the same: hammers, gloves and rakes", number<&Arguments::tools>},
    {"--talk", "NAME", "starts this conversation of the story; headless it is played and printed",
     text<&Arguments::talk>},
    {"--answers", "2,1", "which ones are given there; without it always the first", answers},
    {"--help", "", "shows this", flag<&Arguments::wantsHelp>},
};

// The game for players knows no others.
bool isThere(const std::string& option) {
    static const std::set<std::string> forPlayers{"--data",     "--server", "--offline", "--language",
                                                  "--link",     "--size",   "--safe",    "--help",
                                                  "--headless", "--frames"};
    static const bool hasAll = bool(Workshop::find());
    return hasAll || forPlayers.contains(option);
}

std::shared_ptr<Act> actOf(const std::string& option) {
    auto acts = Act::all();
    auto found = std::ranges::find(acts, option, &Act::option);
    return found == acts.end() ? nullptr : *found;
}

[[noreturn]] void refuse(const std::string& word) {
    std::vector<std::string> known;
    for (auto& option : options) known.push_back(option.name);
    for (auto& act : Act::all())
        if (!act->option.empty()) known.push_back(act->option);
    std::erase_if(known, [](auto& name) { return !isThere(name); });
    std::string nearest = StringTools::nearest(word, known, 1)[0];
    throw Error("unknown option " + word +
                (StringTools::levensteinDistance(word, nearest) < 4 ? "; did you mean " + nearest + "?"
                                                                    : "; --help lists them all"));
}

}

Arguments Arguments::parse(const std::vector<std::string>& words) {
    Arguments arguments;
    for (auto word = words.begin(); word != words.end(); ++word) {
        auto option = std::ranges::find(options, *word, &std::remove_cvref_t<decltype(*options)>::name);
        auto act = option == std::end(options) ? actOf(*word) : nullptr;
        if (!isThere(*word) || (!act && option == std::end(options))) refuse(*word);
        bool takesValue = act ? !act->arguments().empty() : !option->value.empty();
        bool isNextOurs = takesValue && word + 1 != words.end() && !word[1].starts_with("--");
        std::string name = *word, value = isNextOurs ? *++word : "";
        if (name != "--data" && name != "--headless" && name != "--fresh")
            arguments.command += name + ' ' + value + ' ';
        if (act) {
            // One thing may have blanks in it; of several each is a word.
            bool isOne = act->arguments().size() < 2;
            act->take(value.empty() ? std::vector<std::string>()
                      : isOne       ? std::vector{value}
                                    : Text::split(value, " "));
            arguments.acts.push_back(act);
            continue;
        }
        if (auto* right = option->read(arguments, value))
            throw Error(option->name + " needs " + right + (value.empty() ? "" : ", not " + value));
    }
    if (arguments.shotEvery) {
        if (arguments.shot.empty()) throw Error("--shot-every needs a file: add --shot FILE.png");
    } else if (!arguments.shot.empty()) {
        if (!arguments.shotAt) arguments.shotAt = arguments.frames;
        if (!arguments.shotAt) throw Error("--shot needs a frame: add --frames N or --shot-at N");
        if (!arguments.frames) arguments.frames = arguments.shotAt;
        if (arguments.frames < arguments.shotAt)
            throw Error("--shot-at comes after the end that --frames sets");
    } else if (arguments.shotAt) {
        throw Error("--shot-at needs a file: add --shot FILE.png");
    }
    return arguments;
}

std::vector<std::shared_ptr<Act>> Arguments::actsOf(Act::When when) const {
    std::vector<std::shared_ptr<Act>> found;
    for (auto& act : acts)
        if (act->when == when) found.push_back(act);
    return found;
}

std::string Arguments::help() {
    std::string text = "Options:\n", ofActs = "\nActs, for --play:\n";
    auto add = [](std::string& text, const std::string& usage, const std::string& help) {
        text += Text::format("  {0,-20} {1}\n", usage, help);
    };
    for (auto& option : options)
        if (isThere(option.name)) add(text, option.name + " " + option.value, option.help);
    for (auto& act : Act::all()) {
        std::string arguments;
        for (auto& argument : act->arguments()) arguments += " " + Text::upper(argument.name);
        if (!act->option.empty() && isThere(act->option)) add(text, act->option + arguments, act->help);
        if (act->when != Act::When::InsteadOfIt) add(ofActs, act->name + arguments, act->help);
    }
    return isThere("--play") ? text + ofActs : text;
}

}
