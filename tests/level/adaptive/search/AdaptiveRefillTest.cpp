/*
 * Plays shipped levels on a real board with the adaptive search switched on and checks when new
 * blocks come, whether games repeat, and what happens when the search fails, is late or loses its
 * level. The fixture sets global state before each test; the test then starts a level, and only
 * after that can the search and the refill be fetched through the session. Moves are made by
 * advancing frames until the board has nothing left to do. GapWatch and BadReader wrap the real
 * chooser and the real reader to count or to spoil what passes through them.
 */
#include "level/adaptive/search/AdaptiveRefill.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Error.h"
#include "engine/base/Random.h"
#include "engine/base/Workers.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "level/collapse/CollapseSolver.h"
#include "tests/support/PlayedBoard.h"
#include "tests/support/TestBoard.h"

#include <gtest/gtest.h>
#include <thread>

namespace game {

namespace {

class AdaptiveRefillTest : public testing::Test {
protected:
    void SetUp() override { switchOn(); }
    // The forced karma and the registered controller are global, so whatever a test leaves there
    // would reach the tests after it.
    void TearDown() override {
        UserProfileKarmaController::forcedKarma.reset();
        ComponentProvider::clear();
    }
    // Apart from SetUp because one test registers null in place of the controller and has to bring
    // it back between its games.
    static void switchOn() {
        ComponentProvider::registerComponent<AdaptivityVersionController>(
            std::make_shared<AdaptivityVersionController>());
        UserProfileKarmaController::forcedKarma = 10;
    }

    Ref<AdaptiveRefill> refill() { return board.session->grid()->node()->get<AdaptiveRefill>(); }
    // Goes through the current session at each call, so a level must have been started. It gives
    // null when the level was started without the controller.
    Ref<Adaptivity> search() { return board.session->grid()->node()->get<Adaptivity>(); }

    // Makes any move; gives the frames until the first new block comes and until the board is at rest.
    std::pair<int, int> move() {
        int frames = 0, first = 0;
        auto& swaps = board.session->availableShuffles();
        EXPECT_FALSE(swaps.empty());
        std::vector<Action<>> watchers;
        for (auto& position : board.session->grid()->globalCellPositionList())
            if (position->generator) {
                // Keeps the earliest event only. The counter goes up after the engine has run, so
                // a block that comes in the fifth frame gives 4, and a result of 0 means that none
                // came.
                watchers.emplace_back([&] { first = first ? first : frames; });
                position->generator->blockGenerateEvent.add(watchers.back());
            }
        auto swap = swaps.at(0);
        board.session->swap(swap.sourceCellPosition, swap.targetCellPosition);
        // At least 10 frames run, since the board may still look at rest right after the swap. The
        // cap of 2000 ends a board that never settles; playToTheEnd takes that count as a failure.
        do {
            board.engine.frames(1);
            ++frames;
        } while (frames < 2000 && board.session->currentGameResult() == GameResult::unknown &&
                 (frames < 10 || board.session->isSomethingHappening() ||
                  board.session->canSomethingHappen() || !board.session->isUserInterventionAwaiting()));
        // The watchers refer to locals of this call, so none may stay behind on a generator. Each
        // is taken from every generator, which saves keeping the pairs.
        for (auto& position : board.session->grid()->globalCellPositionList())
            if (position->generator)
                for (auto& watcher : watchers) position->generator->blockGenerateEvent.remove(watcher);
        return {first, frames};
    }

    // Any moves until the level is won or lost.
    void playToTheEnd() {
        // The limit of 200 steps ends a game that gets nowhere, and the check after the loop then
        // fails. The assertion in the loop leaves this helper only, not the test that called it.
        while (board.session->currentGameResult() == GameResult::unknown &&
               board.session->currentStep() < 200)
            ASSERT_LT(move().second, 2000) << "the board never comes to rest";
        EXPECT_NE(board.session->currentGameResult(), GameResult::unknown);
    }
    // For a long look, such as with a sanitizer: MORE=50.
    static int times(int usual) {
        // Without the variable the usual count stands. With MORE=50, times(20) gives 1000; text
        // that isn't a number gives 0, and then the loops don't run at all.
        const char* more = std::getenv("MORE");
        return more ? usual * std::atoi(more) : usual;
    }

    PlayedBoard board;
};

// Stands before the search and counts the frames in which a new block has to wait although one has just gone ahead.
struct GapWatch : IRefillChooser {
    // The solver is set first because it is declared first; the exchange then puts this watch in
    // and keeps the chooser that was there. So the session must already have one.
    explicit GapWatch(const Ref<AbstractInGameCycleController>& session)
        : solver(*session->collapseSolver()), search(*std::exchange(solver.refillChooser, this)) {}
    // Gives the solver its own chooser back, so the watch has to end while the session still
    // lives.
    ~GapWatch() { solver.refillChooser = &search; }
    bool isChoosing(const BlockGeneratorCell& generator) override {
        bool isLate = search.isChoosing(generator);
        // A block that is still collapsing in the cell below is the one that has just gone ahead.
        // If the generator must wait at that moment, a gap opens behind it.
        auto next = generator.cellPosition->cpFallTo;
        gaps += isLate && next && next->block() && next->block()->isCollapsing();
        return isLate;
    }
    // Hands the drop on, as the search has to learn of it. The count shows the test that there was
    // something to watch.
    void onDropped(const BlockGeneratorCell& generator, const BlockGeneratorCell::Stack& stack) override {
        search.onDropped(generator, stack);
        ++drops;
    }

    CollapseSolver& solver;
    IRefillChooser& search;
    int gaps = 0, drops = 0;
};

// Reads boards that no search can work with, or none at all.
struct BadReader : IGameStateFactory {
    explicit BadReader(std::unique_ptr<IGameStateFactory> good) : good(std::move(good)) {}
    std::optional<Snapshot> createGameState() override {
        // Odd reads throw and even ones give a spoilt board, so a game that reads more than once
        // goes through both kinds of failure.
        if (++reads % 2) throw Error("the board can't be read");
        auto snapshot = good->createGameState();
        // The tables are shared, so a copy is spoilt and those of the good reader stay as they
        // are.
        auto level = std::make_shared<simulation::LevelTables>(*snapshot->level);
        level->winConditions.assign(level->winConditions.size(), 255);
        snapshot->level = std::move(level);
        return snapshot;
    }
    std::unique_ptr<IGameStateFactory> good;
    int reads = 0;
};

}

TEST_F(AdaptiveRefillTest, playsTheSameGameAgain) {
    std::vector<std::string> games;
    for (int i = 0; i < 2; ++i) {
        // Seeded before the start, so that the setup of the board draws the same numbers in both
        // games as well.
        Random::shared() = Random(5);
        board.start(TestBoard::shippedLevel(20));
        std::string seen;
        for (int moves = 0; moves < 5; ++moves) {
            // Holds the frames of each move and the view of each cell, so a change in timing shows
            // up as well as a change in the blocks.
            seen += std::to_string(move().second) + ":";
            for (auto& position : board.session->grid()->globalCellPositionList())
                seen += position->block() ? position->block()->blockModel->view + ' ' : ". ";
        }
        // Two games without a search could be equal too, so this makes sure that one took part.
        EXPECT_GT(search()->searches, 0);
        EXPECT_TRUE(refill()->searchReport().starts_with("at karma 10: ")) << refill()->searchReport();
        games.push_back(seen);
    }
    EXPECT_EQ(games[0], games[1]);
}

TEST_F(AdaptiveRefillTest, letsTheFirstNewBlockComeAsSoonAsWithoutIt) {
    for (uint64_t seed = 1; seed <= 8; ++seed) {
        int first[2];
        // The same seed is played twice: first[0] gets the frame without the search, first[1] the
        // one with it.
        for (bool isOn : {false, true}) {
            if (isOn)
                switchOn();
            else
                ComponentProvider::registerComponent<AdaptivityVersionController>(nullptr);
            Random::shared() = Random(seed);
            board.start(TestBoard::shippedLevel(14));
            ASSERT_EQ(bool(search()), isOn);
            // Seeded once more after the start, so that both moves begin with the same numbers
            // however many the start has drawn.
            Random::shared() = Random(seed);
            first[isOn] = move().first;
        }
        EXPECT_LE(first[1], first[0] + 2) << "seed " << seed;
    }
}

TEST_F(AdaptiveRefillTest, letsBlocksFollowWithoutAGap) {
    for (int level : {14, 22, 49}) {
        board.start(TestBoard::shippedLevel(level));
        // Made after the start, since it takes the chooser from the solver of that session, and
        // gone at the end of the pass, before the next level starts.
        GapWatch watch(board.session);
        for (int moves = 0; moves < 8; ++moves) move();
        // No gaps would mean little if hardly a block had dropped.
        EXPECT_GT(watch.drops, 10);
        EXPECT_EQ(watch.gaps, 0) << "level " << level;
    }
}

TEST_F(AdaptiveRefillTest, goesByTheRulesWhenTheSearchFails) {
    for (int game = 0; game < times(1); ++game) {
        Random::shared() = Random(uint64_t(game));
        // The usual single game is level 14 with seed 0. More games go on to level 33 and then
        // begin again at 14 with new seeds.
        board.start(TestBoard::shippedLevel(14 + game % 20));
        // The real reader moves into the bad one, which needs it for the even reads.
        search()->gameStateFactory = std::make_unique<BadReader>(std::move(search()->gameStateFactory));
        playToTheEnd();
        EXPECT_EQ(search()->searches, 0);
    }
}

// The only worker is busy with something else.
TEST_F(AdaptiveRefillTest, goesByTheRulesWhenNoAnswerComesInTime) {
    board.start(TestBoard::shippedLevel(20));
    std::atomic<bool> isBlocked = true;
    // With one worker, the job below keeps the search waiting in the queue for as long as
    // isBlocked is set.
    Workers::start(1);
    Workers::run([&] {
        while (isBlocked) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    });
    int plain = 0;
    for (int moves = 0; moves < 5; ++moves) {
        auto [first, atRest] = move();
        EXPECT_GT(first, 0);
        EXPECT_LT(atRest, 64 * 20);
        plain = std::max(plain, first);
    }
    // The slowest of the five first blocks counts: the search may hold it back by longestWait
    // frames at most on top of the fixed bound.
    EXPECT_LT(plain, 64 + AdaptiveRefill::longestWait);
    EXPECT_TRUE(search()->isSearching());
    EXPECT_EQ(search()->searches, 0);

    isBlocked = false; // the late answer serves the blocks that come next
    // The worker needs real time and the board needs frames to take in the answer, so both pass
    // here. After 10,000 rounds, at least 20 seconds, the loop gives up and the check below fails.
    for (int i = 0; i < 10'000 && search()->isSearching(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
        board.engine.frames(1);
    }
    EXPECT_EQ(search()->searches, 1);
    Workers::stop();
}

// Its answer would come to a board that is gone.
TEST_F(AdaptiveRefillTest, endsWithTheLevel) {
    Workers::start(3);
    for (int level = 0; level < times(20); ++level) {
        board.start(TestBoard::shippedLevel(14));
        auto& swaps = board.session->availableShuffles();
        board.session->swap(swaps.at(0).sourceCellPosition, swaps.at(0).targetCellPosition);
        // Stops as soon as a search runs, so that the start in the next pass takes the level away
        // from under it. After the last pass only the workers are stopped.
        for (int i = 0; i < 200 && !search()->isSearching(); ++i) board.engine.frames(1);
        EXPECT_TRUE(search()->isSearching());
    }
    Workers::stop();
}

}
