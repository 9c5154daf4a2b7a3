// Whatever somebody does on a board, the level can still be won: nobody comes back to one that has eaten what it asks for.
// Each level text that ships is played recklessly for some moves, and then on with moves that never run out.
#include "tests/tools/levels/RecklessGames.h"
#include "engine/base/Log.h"
#include "tests/tools/levels/LostThings.h"
#include "tests/tools/levels/RecklessPlayer.h"
#include "tools/runs/BotGame.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/FirstError.h"
#include "tools/runs/Processes.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace game {

namespace {

struct Level {
    std::string pack; // as BotGame names them
    int number = 1;

    std::string name() const { return (pack.empty() ? "" : pack + "/") + std::to_string(number); }
};

std::vector<Level> shippedLevels() {
    std::vector<Level> levels;
    auto add = [&](const std::filesystem::path& folder, const std::string& pack) {
        for (int number = 1; number < 1000; ++number)
            if (std::filesystem::exists(folder / (std::to_string(number) + ".level")))
                levels.push_back({pack, number});
    };
    add("content/levels", "");
    add("content/levels/night", "night");
    for (auto& bundle : std::filesystem::directory_iterator("content/bundles"))
        add(bundle.path() / "levels", bundle.path().filename());
    return levels;
}

std::vector<Level> chosenLevels() {
    auto levels = shippedLevels();
    std::erase_if(levels, [](auto& level) {
        return !RecklessGames::level.empty() && level.name() != RecklessGames::level;
    });
    EXPECT_FALSE(levels.empty());
    return levels;
}

struct Outcome {
    bool isWon = false;
    int moves = 0;
    char fault[160] = "";
};

Outcome play(const Level& level, uint64_t seed) {
    Log::setFilter(Log::Level::Warning);
    BotGame game{.level = level.number, .seed = seed, .pack = level.pack, .isUntilWon = true};
    game.onBegin = [&](const Ref<FMInGameCycleController>& session) {
        session->node()->add<LostThings>()->init(session);
        int disturbed = Random(seed).range(-12, 13); // every other game is played as it should be
        session->node()->add<RecklessPlayer>()->init(session, seed, disturbed);
        session->startStep.add(
            {session, [session] { // the bot's taste may keep it from the one swap that helps
                 constexpr int many = 100;
                 if (session->currentStep() > many) session->node()->get<BotPlayer>()->randomChance = 0.3f;
             }});
    };
    BotStage stage(seed);
    FirstError error;
    auto result = game.playOn(stage);
    Outcome outcome{result.isWon && !result.isFaulty, result.moves};
    error.text().copy(outcome.fault, sizeof outcome.fault - 1);
    return outcome;
}

// Ink and vines grow over Panda's way when somebody plays on there for ever. The level's own moves end before.
bool isOvergrown(const Level& level, const Outcome& outcome) {
    return level.name() == "90" && outcome.moves > 100 && !*outcome.fault;
}

// Leaves at any moment, and tells the first error.
Outcome leave(const Level& level, uint64_t seed) {
    Log::setFilter(Log::Level::Warning);
    BotStage stage(seed);
    FirstError error;
    auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
    stage.engine.step(1 / 60.0);
    BotGame{.level = level.number, .pack = level.pack}.load(session);
    session->node()->add<RecklessPlayer>()->init(session, seed, 99);
    session->startGame();
    session->resume();
    for (int frames = Random(seed).range(60, 900); frames > 0; --frames) stage.engine.step(1 / 60.0);
    destroyNow(session->node());
    stage.engine.step(1 / 60.0);
    Outcome outcome{.isWon = false};
    error.text().copy(outcome.fault, sizeof outcome.fault - 1);
    return outcome;
}

}

TEST(RecklessGames, canAllBeWon) {
    auto levels = chosenLevels();
    int games = RecklessGames::games;
    auto levelOf = [&](int i) { return levels[size_t(i / games)]; };
    auto seedOf = [&](int i) { return RecklessGames::seed + uint64_t(i % games); };
    int count = int(levels.size()) * games;
    auto outcomes = Processes::run<Outcome>(count, [&](int i) { return play(levelOf(i), seedOf(i)); });
    for (int i = 0; i < count; ++i) {
        auto outcome = outcomes[size_t(i)].value_or(Outcome{.fault = "the game broke off"});
        EXPECT_TRUE(outcome.isWon || isOvergrown(levelOf(i), outcome))
            << "--level " << levelOf(i).name() << " --seed " << seedOf(i) << " --games 1: " << outcome.moves
            << " moves. " << outcome.fault;
    }
}

TEST(RecklessGames, canBeLeftAtAnyMoment) {
    auto levels = chosenLevels();
    auto seedOf = [](int i) { return RecklessGames::seed + uint64_t(i); };
    auto outcomes = Processes::run<Outcome>(int(levels.size()),
                                            [&](int i) { return leave(levels[size_t(i)], seedOf(i)); });
    for (size_t i = 0; i < levels.size(); ++i)
        EXPECT_STREQ(outcomes[i].value_or(Outcome{.fault = "the game broke off"}).fault, "")
            << "--level " << levels[i].name() << " --seed " << seedOf(int(i));
}

}
