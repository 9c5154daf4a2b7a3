/*
 * Plays levels with one prepared game and prints how it went, or writes bands into the levels'
 * files. The constructor copies into game_ what holds for the whole run, and play picks one mode.
 * All modes but playOne take their levels from the journal through forEachLevel, and vary game_
 * between batches where they compare something. Figures condenses a batch of results into the
 * shares that the tables show. A faulty game in any mode makes play return false.
 */
#include "tools/runs/BotRun.h"

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "tools/runs/Foresight.h"
#include "tools/runs/LevelBands.h"

namespace game {

namespace {

using Results = std::vector<BotGame::Result>;

// Rounds to the nearest whole, halves away from zero: 0.125 gives 13.
int inHundred(double share) { return int(std::lround(share * 100)); }

// std::invoke takes a lambda as well as a pointer to a member. A bool counts as 1 when true, so
// the sum of isWon is the number of wins.
template<class Get> double sum(const Results& results, Get get) {
    double all = 0;
    for (auto& result : results) all += double(std::invoke(get, result));
    return all;
}

// What concerns wins and losses is a mean over them alone.
struct Figures {
    // Needs at least one result, as won is divided by their number. Of 20 games with 15 wins, won
    // is 0.75, left is a mean over the 15, and lossesGotTo over the other 5.
    explicit Figures(const Results& results) {
        wins = int(sum(results, &BotGame::Result::isWon));
        double games = double(results.size()), losses = games - wins;
        won = wins / games;
        left = wins ? sum(results, &BotGame::Result::movesLeft) / wins : 0;
        if (losses > 0)
            lossesGotTo = Text::format(
                "{0} %",
                inHundred(sum(results, [](auto& result) { return result.isWon ? 0 : result.progress; }) /
                          losses));
    }

    int wins;
    double won, left;
    std::string lossesGotTo; // empty when there are none
};

// How far a colour's share of the new blocks is from its chance, at most.
double strayed(const Results& results) {
    // At least 1, so that the division below holds when no new block came.
    double all =
        std::max(1., sum(results, [](auto& result) {
                     return std::accumulate(result.board.newBlocks.begin(), result.board.newBlocks.end(), 0);
                 }));
    double most = 0;
    // Differences are summed over the games before the sign is dropped, so those in opposite
    // directions cancel out and a steady lean remains. If 200 of 1000 new blocks were expected in
    // a colour and 230 came, that gives 0.03.
    for (size_t colour = 0; colour < BoardWatch::maxColours; ++colour)
        most = std::max(most, std::abs(sum(results,
                                           [&](auto& result) {
                                               return double(result.board.newBlocks[colour]) -
                                                      double(result.board.expected[colour]);
                                           })) /
                                  all);
    return most;
}

}

BotRun::BotRun(const RunArguments& arguments)
    : arguments_(arguments), journal_(arguments), count_(std::max(1, arguments.bot.games)) {
    game_.level = arguments.levels.first;
    game_.seed = std::max<uint64_t>(1, arguments.seed);
    game_.pack = arguments.levels.pack;
    game_.board = arguments.levels.board;
    game_.chooser = arguments.bot.chooser;
    game_.isUntilWon = arguments.bot.isUntilWon;
    game_.adaptivity = arguments.levels.adaptivity;
    game_.hasSlices = arguments.bot.hasSlices;
    // Several values are left to compareKarma, which sets them one after the other.
    if (arguments.levels.karma.size() == 1) game_.karma = arguments.levels.karma[0];
}

// The order of the branches decides when several wishes are set: foresight and bands come first,
// then a single game on a single level, then the comparisons.
bool BotRun::play() {
    Log::setFilter(Log::Level::Warning);
    if (arguments_.bot.foresees)
        foresee();
    else if (arguments_.bot.writesBands)
        writeBands();
    else if (count_ == 1 && arguments_.levels.first == arguments_.levels.last)
        playOne();
    else if (arguments_.bot.comparesTools)
        compareTools();
    else if (!arguments_.levels.karma.empty())
        compareKarma();
    else
        playLevels();
    return isGood_;
}

// The caller's game keeps its seed, so batches that differ only in karma or tool start from the
// same one and can be compared. A fault noted earlier stays noted.
BotRun::Results BotRun::playMany(const BotGame& game) {
    auto results = game.playMany(count_);
    journal_.note(results);
    isGood_ &= std::ranges::none_of(results, &BotGame::Result::isFaulty);
    return results;
}

// Sets the level before it calls row, so that row can play game_ as it is.
template<class Row> void BotRun::forEachLevel(Row row) {
    while (auto level = journal_.nextLevel()) {
        game_.level = *level;
        row();
        std::fflush(stdout);
    }
}

// After a faulty game it prints no result; the return value of play tells of it.
void BotRun::playOne() {
    auto result = game_.play();
    isGood_ = !result.isFaulty;
    if (isGood_)
        std::printf("level %d seed %llu: %s\n", game_.level, static_cast<unsigned long long>(game_.seed),
                    result.isWon ? Text::format("win after {0} moves", result.moves).c_str() : "loss");
}

void BotRun::playLevels() {
    std::printf("level   won   left   half  4 of 5 within   losses got to\n");
    forEachLevel([&] {
        auto results = playMany(game_);
        Figures figures(results);
        std::vector<int> moves; // of the wins
        for (auto& result : results)
            if (result.isWon) moves.push_back(result.moves);
        std::ranges::sort(moves);
        // The share is of all games, rounded up, not of the wins alone. With 30 games, 80 asks for
        // the 24th shortest win, which is moves[23]; with only 20 wins the column shows "-".
        auto within = [&](int share) { // of the games
            size_t wins = size_t((count_ * share + 99) / 100);
            return moves.size() < wins ? "-" : std::to_string(moves[wins - 1]);
        };
        std::printf("%5d  %3d %%  %5.1f  %5s  %13s   %s\n", game_.level, inHundred(figures.won), figures.left,
                    within(50).c_str(), within(80).c_str(), figures.lossesGotTo.c_str());
    });
}

void BotRun::compareKarma() {
    std::printf(
        "level  karma   won   left  losses got to  cascades a move  colours strayed  mixed in 100 moves\n");
    forEachLevel([&] {
        for (float karma : arguments_.levels.karma) {
            game_.karma = karma;
            auto results = playMany(game_);
            Figures figures(results);
            double moves = std::max(1., sum(results, &BotGame::Result::moves));
            auto ofBoard = [&](auto count) {
                return sum(results, [&](auto& result) { return result.board.*count; }) / moves;
            };
            std::printf("%5d  %5g  %3d %%  %5.1f  %13s  %15.2f  %15.1f  %18.1f\n", game_.level, double(karma),
                        inHundred(figures.won), figures.left, figures.lossesGotTo.c_str(),
                        ofBoard(&BoardWatch::Notes::cascades), strayed(results) * 100,
                        ofBoard(&BoardWatch::Notes::mixes) * 100);
            // One level has several rows here, and forEachLevel flushes only after the last of
            // them.
            std::fflush(stdout);
        }
    });
}

void BotRun::compareTools() {
    static constexpr struct {
        const char *name, *resource;
        int uses; // in a level
    } tools[]{{"3 hammers", "boostHammer", 3}, {"3 gloves", "boostSwapElements", 3},
              {"1 rake", "boostCross", 1},     {"3 moves", "amuletMoves", 1},
              {"1 ball", "horn", 1},           {"1 dynamite", "amuletBomb", 1}};
    std::array<double, std::size(tools)> sums{};
    std::printf("level   won   gold a game   more with:  ");
    for (auto& tool : tools) std::printf("%11s", tool.name);
    std::printf("\n");
    forEachLevel([&] {
        // The tool of the previous level's last column is still set, so its uses go to 0 for the
        // plain games.
        game_.uses = 0;
        auto results = playMany(game_);
        int plain = inHundred(Figures(results).won);
        std::printf("%5d  %3d %%  %12.0f               ", game_.level, plain,
                    sum(results, &BotGame::Result::gold) / double(count_));
        for (size_t i = 0; i < std::size(tools); ++i) {
            game_.tool = tools[i].resource;
            game_.uses = tools[i].uses;
            // A difference in points between rounded percentages: 55 % with the tool against 40 %
            // without gives 15. It is negative when fewer games are won.
            int more = inHundred(Figures(playMany(game_)).won) - plain;
            sums[i] += more;
            std::printf("%11d", more);
        }
        std::printf("\n");
    });
    std::printf(" mean                                    ");
    for (double sum : sums)
        std::printf("%11.1f", sum / (arguments_.levels.last - arguments_.levels.first + 1));
    std::printf("\n");
}

void BotRun::foresee() {
    std::printf("level   moves   right   left to chance   where it is wrong\n");
    forEachLevel([&] {
        Foresight::Tally tally;
        // The callback refers to this level's tally, so it has to be set anew for each level.
        game_.onBegin = [&](auto& session) {
            session->node()->template add<Foresight>()->watch(
                session, tally, arguments_.levels.first == arguments_.levels.last);
        };
        for (int i = 0; i < count_; ++i, ++game_.seed) isGood_ &= !game_.play().isFaulty;
        // Takes back the steps of the loop, so that each level starts from the same seed.
        game_.seed -= uint64_t(count_);
        std::vector<std::pair<int, std::string>> misses;
        // With the count negated, an ascending sort puts the most frequent first: -12 comes before
        // -3. Equal counts go by name.
        for (auto& [element, count] : tally.differences) misses.emplace_back(-count, element);
        std::ranges::sort(misses);
        std::string where;
        for (auto& [count, element] : misses) where += Text::format("  {0} {1}", element, -count);
        std::printf("%5d  %6d  %4d %%  %15d %s\n", game_.level, tally.moves,
                    inHundred(double(tally.hits) / std::max(1, tally.moves)), tally.left, where.c_str());
    });
}

void BotRun::writeBands() {
    // Replaces the number of games that was asked for: of 300, bandOf leaves out 15 at either end.
    count_ = LevelBands::games;
    forEachLevel([&] {
        auto file = LevelBands::fileOf(game_);
        // Read before the games are played, so that a wrong working folder fails at once.
        auto text = Files::read(file);
        if (!text) throw Error("can't read " + file.string());
        Files::replace(file, LevelBands::write(*text, playMany(game_)));
        std::printf("%s\n", file.c_str());
    });
}

}
