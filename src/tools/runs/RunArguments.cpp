#include "tools/runs/RunArguments.h"

#include "engine/base/Error.h"
#include "tools/runs/RunAct.h"
#include "tools/runs/WorkshopRun.h"

namespace game {

std::vector<Option> RunArguments::options() {
    auto right = [](bool isGood, const char* text) { return isGood ? nullptr : text; };
    auto picture = [=, this](const std::string& value) {
        shot.file = value;
        isHeadless = true;
        return right(value.ends_with(".png"), "a file that ends in .png");
    };
    auto recording = [=, this](const std::string& value) {
        record = value;
        return right(value.ends_with(".wav"), "a file that ends in .wav");
    };
    auto levelNumbers = [=, this](const std::string& value) {
        size_t slash = value.find('/'); // "buoys/4": a level of that live event
        levels.pack = slash == value.npos ? "" : value.substr(0, slash);
        auto ends = Text::split(slash == value.npos ? value : value.substr(slash + 1), "-");
        levels.isAsked = true;
        levels.first = Text::parse<int>(ends.front()).value_or(0);
        levels.last = Text::parse<int>(ends.back()).value_or(0);
        return right(ends.size() < 3 && levels.first > 0 && levels.first <= levels.last,
                     "a number, or a range like 1-30, maybe of a live event: buoys/1-10");
    };
    auto answerNumbers = [=, this](const std::string& value) {
        for (auto& answer : Text::split(value, ",")) answers.push_back(Text::parse<int>(answer).value_or(0));
        return right(std::ranges::min(answers) > 0, "numbers that count from 1, like 2,1");
    };
    auto karma = [=, this](const std::string& value) {
        bool isGood = true;
        for (auto& one : Text::split(value, ",")) {
            levels.karma.push_back(Text::parse<float>(one).value_or(NAN));
            isGood &= std::abs(levels.karma.back()) <= 10;
        }
        return right(isGood, "numbers from -10 to 10, like -5,0,5");
    };
    auto adaptivity = [=, this](const std::string& value) {
        levels.adaptivity = Text::parse<int>(value).value_or(0);
        return right(levels.adaptivity >= 1 && levels.adaptivity <= 6, "a version from 1 to 6");
    };
    auto chooser = [=, this](const std::string& value) {
        bot.chooser = value;
        return right(value == "search" || value == "estimate" || value == "hints" || value == "chance",
                     "search, estimate, hints or chance");
    };
    auto acts = [=, this](const std::string& value) {
        script = Act::read(value);
        return right(!value.empty(), "acts");
    };

    auto all = Arguments::options();
    std::ranges::move(
        std::vector<Option>{
            Option::number("--seed", "N", "the same chance in every run", seed),
            Option::number("--step", "SECONDS", "the length of every frame", step),
            Option::text("--scene", "NAME", "starts there, without the player's data: Showcase, for one",
                         scene),
            Option::text("--touches", "FILE", "plays touches: lines like \"60 tap 640 360\", by frame",
                         touches),
            Option::text("--own-server", "PROGRAM",
                         "what a game in a window brings along when there is no server; --server own does so "
                         "without one",
                         ownServer),
            {"--shot", "FILE.png", "a picture of the last frame, without a window", picture},
            Option::number("--shot-at", "N", "a picture of this frame instead", shot.at),
            Option::number("--shot-every", "N",
                           "many pictures instead, FILE-00000.png and so on, and each frame's time",
                           shot.every),
            Option::text(
                "--shot-from", "EVENT",
                "the first one: launch, change (of scene), start, rest, move, win, loss, popup or talk, "
                "or loss+0.5 for later",
                shot.from),
            Option::number("--shot-for", "SECONDS", "the last one; 1 without it", shot.length),
            {"--record", "FILE.wav", "writes all that is heard, also without a window", recording},
            {"--level", "N", "plays this level; buoys/4 is one of a live event", levelNumbers},
            Option::text("--board", "FILE", "a level text, played in place of that level's own",
                         levels.board),
            {"--play", "ACTS",
             "what the player does, each act as soon as it can be done: \"swap 4,4 5,4; press Next\"", acts},
            Option::flag("--no-lessons", "nothing is explained", levels.hasNoLessons),
            {"--levels", "1-30", "for the bot; buoys/1-10 are those of a live event", levelNumbers},
            Option::number("--games", "N", "how often it plays each level; prints a table", bot.games),
            Option::flag("--bands",
                         "for the bot: writes into the texts of the levels how far the goals are as a rule",
                         bot.writesBands),
            Option::flag("--until-won", "for the bot: whenever its moves or its time run out it gets more",
                         bot.isUntilWon),
            {"--karma", "LIST",
             "how much levels help, from -10 to 10; for the bot several, to be compared: -10,0,10", karma},
            {"--adaptivity", "N", "the way in which levels adapt to the player: 1 to 6, 5 is not at all",
             adaptivity},
            {"--chooser", "WHO",
             "finds the bot's swaps: search (on simulated boards), estimate (by what they hit), hints (what "
             "an "
             "idle player is shown) or chance",
             chooser},
            Option::flag(
                "--slices",
                "for the bot: one colour of each level has become orange slices, as in the Orange Hunt",
                bot.hasSlices),
            Option::flag("--boosts", "for the bot: how many more games in 100 each tool wins",
                         bot.comparesTools),
            Option::flag("--foresee",
                         "for the bot: how often the simulated board is right about what a move does",
                         bot.foresees),
            Option::number("--stars", "N", "for a new player, to try things out", stars),
            Option::number("--tools", "N", "the same: hammers, gloves and rakes", tools),
            {"--answers", "2,1", "which ones --talk gives; without it always the first", answerNumbers},
        },
        std::back_inserter(all));
    return all;
}

std::string RunArguments::help() {
    std::string text = Arguments::help() + "\nActs, for --play:\n";
    for (auto& act : Act::all())
        if (act->when != Act::When::InsteadOfIt) text += helpOf(*act, act->name);
    return text;
}

void RunArguments::take(const std::string& option, const std::string& value) {
    if (option != "--data" && option != "--headless") command += option + ' ' + value + ' ';
}

void RunArguments::check() {
    if (shot.every) {
        if (shot.file.empty()) throw Error("--shot-every needs a file: add --shot FILE.png");
    } else if (!shot.file.empty()) {
        if (!shot.at) shot.at = frames;
        if (!shot.at) throw Error("--shot needs a frame: add --frames N or --shot-at N");
        if (!frames) frames = shot.at;
        if (frames < shot.at) throw Error("--shot-at comes after the end that --frames sets");
    } else if (shot.at) {
        throw Error("--shot-at needs a file: add --shot FILE.png");
    }
}

bool RunArguments::isAsked(const std::string& act) const {
    return std::ranges::count(acts, act, &Act::name) > 0;
}

bool RunArguments::run() {
    std::shared_ptr<RunAct> chosen;
    for (auto& act : actsOf(Act::When::InsteadOfIt))
        if (auto run = std::static_pointer_cast<RunAct>(act); !chosen || run->rank > chosen->rank)
            chosen = run;
    return chosen ? chosen->run(*this) : WorkshopRun(*this).play();
}

}
