/*
 * Plays levels with a bot and without a window, and sums up the results. play() picks one of three
 * ways: a single game with one line, a comparison of tools, or a table over a range of levels. All
 * three get their games from playOne(), which sets up an engine of its own for each game, steps it
 * until the bot is done and returns plain numbers. A lost game is a result, not a fault; only a
 * complaint makes play() return false.
 */
#include "main/BotRun.h"

#include "app/BotPlayer.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "level/boosts/BoostSwitcher.h"
#include "main/BoardFile.h"
#include "main/FirstError.h"
#include "models/catalogue/SeasonModel.h"
#include "models/ingame/ShippedBoards.h"

namespace game {

// The engine is a local, so it and the scene are gone when the result is returned. Whatever is
// needed of the session has to be copied into the Game before that.
BotRun::Game BotRun::playOne(int level, uint64_t seed, const Tool* tool) const {
    Options options;
    // The content lies beside the program itself, so the folder from which it is started doesn't
    // matter: /opt/a/game gives /opt/a/content.
    options.content = std::filesystem::canonical("/proc/self/exe").replace_filename("content");
    options.display = Display::None;
    options.network = false;
    options.seed = seed;
    Engine engine(options);

    FirstError error;

    auto camera = SceneNode::create("Main Camera");
    camera->tag = "MainCamera";
    camera->setLocalPosition({0, 0, -10});
    auto lens = camera->add<Camera>();
    lens->orthographic = true;
    lens->size = 4;
    auto session = SceneNode::create("Session")->add<FMInGameCycleController>();
    auto bot = session->node()->add<BotPlayer>();
    engine.step(1 / 60.0);

    auto lvl = std::make_shared<LvlModel>(level, std::to_string(level));
    // A board from a file takes the place of the shipped one; the level number then serves as its
    // name only.
    lvl->setInGame(arguments_.board.empty() ? ShippedBoards::read(options.content + "/shipped", level)
                                            : readBoard(arguments_.board));
    if (!lvl->inGame()) throw Error("there is no level " + std::to_string(level));
    auto season = std::make_shared<SeasonModel>(RuxaPreWinExploder::chestSeason, "bot");
    auto episode = std::make_shared<EpisodeModel>(1, "bot");
    episode->setSeason(season);
    lvl->setEpisode(episode); // so that each win has its show
    session->loadBoard(lvl);
    Game game;
    // The remaining moves are read at the moment of preWin, not after the loop, when the game has
    // gone on. If there are several resources, the last one's amount stays. The handler writes to
    // game, which therefore is declared before it.
    Action<GameResult, GameResult> onResult([&](GameResult, GameResult now) {
        if (now == GameResult::preWin)
            for (auto& resource : session->currentInGameResources()) game.movesLeft = resource->amount();
    });
    session->currentGameResultChangeEventHandler.add(onResult);
    if (tool) {
        auto boosts = instantiate(Assets::load<SceneNode>("Boosts"), session->node())->get<BoostSwitcher>();
        bot->takeTool(boosts->boostFor(tool->resource).as<LocalBoost>(), tool->uses);
    }
    session->startGame();
    session->resume();
    bot->init(session);
    while (!bot->isOver()) {
        auto& grid = *session->grid();
        Vec2 centre = grid.currentSector().sectorRect().centre();
        // The camera follows the sector being played, as a board may have more than one; -10 keeps
        // it at its distance.
        camera->setPosition({centre.x, centre.y, -10});
        // Each turn is a sixtieth of a second in the game, however long it takes to compute, and
        // nothing waits for the clock.
        engine.step(1 / 60.0);
    }
    game.isWon = session->currentGameResult() == GameResult::win;
    game.moves = session->currentStep();
    game.progress = session->progress();
    // An error from the log goes before the bot's own complaint, which may be just its
    // consequence.
    game.complaint = error.text().empty() ? bot->complaint() : error.text();
    return game;
}

bool BotRun::compareTools() {
    static constexpr Tool tools[]{
        {"3 hammers", "boostHammer", 3}, {"3 gloves", "boostSwapElements", 3}, {"1 rake", "boostCross", 1}};
    // At least one game, so the share below never divides by zero. Both ends of the range count:
    // levels 5 to 8 are 4.
    int count = std::max(1, arguments_.games), levels = arguments_.lastLevel - arguments_.firstLevel + 1;
    std::array<int, std::size(tools)> sums{};
    bool isGood = true;
    std::printf("level   won   more with:  ");
    for (auto& tool : tools) std::printf("%11s", tool.name);
    std::printf("\n");
    for (int level = arguments_.firstLevel; level <= arguments_.lastLevel; ++level) {
        // Plays seeds 1 to count, the same for each tool and for none, so that a difference comes
        // from the tool and not from other seeds. The result is a whole percentage, rounded down:
        // 7 of 9 gives 77.
        auto wins = [&](const Tool* tool) {
            int won = 0;
            for (int i = 0; i < count; ++i) {
                Game game = playOne(level, uint64_t(i + 1), tool);
                won += game.isWon;
                if (game.complaint.empty()) continue;
                std::printf("level %d seed %d: %s\n", level, i + 1, game.complaint.c_str());
                isGood = false;
            }
            return won * 100 / count;
        };
        int plain = wins(nullptr);
        std::printf("%5d  %3d %%               ", level, plain);
        for (size_t i = 0; i < std::size(tools); ++i) {
            // In percentage points, and below zero when the tool did worse: 55 % with it and 40 %
            // without give 15.
            int more = wins(&tools[i]) - plain;
            sums[i] += more;
            std::printf("%11d", more);
        }
        std::printf("\n");
        // Shows the row at once, even when the output goes to a file or a pipe; the next level may
        // take long.
        std::fflush(stdout);
    }
    std::printf(" mean                      ");
    for (int sum : sums) std::printf("%11.1f", double(sum) / levels);
    std::printf("\n");
    return isGood;
}

bool BotRun::play() {
    bool isGood = true;
    auto complain = [&](int level, uint64_t seed, const std::string& what) {
        std::printf("level %d seed %llu: %s\n", level, static_cast<unsigned long long>(seed), what.c_str());
        isGood = false;
    };
    Log::setFilter(Log::Level::Warning);
    // One game of one level gets a line instead of a table. This comes before the test for the
    // comparison, so comparing tools needs several games or levels.
    if (arguments_.games <= 1 && arguments_.firstLevel == arguments_.lastLevel) {
        uint64_t seed = arguments_.seed ? arguments_.seed : 1;
        Game game = playOne(arguments_.firstLevel, seed);
        if (!game.complaint.empty()) {
            complain(arguments_.firstLevel, seed, game.complaint);
            return false;
        }
        std::printf("level %d seed %llu: %s\n", arguments_.firstLevel, static_cast<unsigned long long>(seed),
                    game.isWon ? Text::format("win after {0} moves", game.moves).c_str() : "loss");
        return true;
    }
    if (arguments_.comparesTools) return compareTools();
    std::printf("level   won   left   half  4 of 5 within   losses got to\n");
    for (int level = arguments_.firstLevel; level <= arguments_.lastLevel; ++level) {
        int won = 0, left = 0, count = std::max(1, arguments_.games);
        float near = 0;
        std::vector<int> moves; // of the wins
        for (int i = 0; i < count; ++i) {
            // Game i takes the first seed plus i, so the same settings give the same row of seeds;
            // a seed of 0 means 1.
            Game game = playOne(level, (arguments_.seed ? arguments_.seed : 1) + uint64_t(i));
            if (!game.complaint.empty()) complain(level, uint64_t(i + 1), game.complaint);
            if (game.isWon)
                ++won, left += game.movesLeft, moves.push_back(game.moves);
            else
                near += game.progress;
        }
        std::ranges::sort(moves);
        // Tells within how many moves that share of all games was won, lost ones included. The
        // number of wins needed is rounded up: of 5 games, 80 % are (400 + 99) / 100 = 4, so the
        // fourth shortest win counts. With fewer wins there is no answer, hence the dash. At least
        // one win is asked for, so the index can't fall below zero.
        auto within = [&](int share) { // of the games
            size_t wins = size_t((count * share + 99) / 100);
            return moves.size() < wins ? "-" : std::to_string(moves[wins - 1]);
        };
        // Moves left are averaged over the wins, progress over the losses: two losses at 0.5 and
        // 1.0 give 75 %. The last column stays empty when all games were won.
        std::printf("%5d  %3d %%  %5.1f  %5s  %13s   %s\n", level, won * 100 / count,
                    won ? double(left) / won : 0, within(50).c_str(), within(80).c_str(),
                    won < count ? Text::format("{0} %", int(near * 100 / float(count - won))).c_str() : "");
        std::fflush(stdout);
    }
    return isGood;
}

}
