// What the maps of live events give, with an end of the program at every single call that changes the player's progress.
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/levelschain/SingleEventsLobby.h"
#include "tests/support/QuietStory.h"
#include "tests/tools/life/KeptFolders.h"
#include "tests/tools/life/Processes.h"

namespace game {

// Wins the third level of a live event's map in one process, while KeptFolders copies the player's
// folder whenever ud.json has changed. Then a new process starts from each copy and visits the
// map, where a gift still owed has to arrive. Both halves go through map() and visit(), so they
// reach the map in the same way. The amounts from before the win pass between the processes
// through shared memory of type Folders.
class MapPaymentsTest : public testing::Test {
protected:
    static constexpr const char* gift = "horn"; // that comes with the third level
    struct Folders {
        int count, gold, gifts; // the player had so much of both
    };

    ~MapPaymentsTest() override { std::filesystem::remove_all(root); }

    // Makes the event active until a day from now, in the played run and again in each start from
    // a copy.
    static Ref<LevelsChainSingleEvent> map(PlayedGame& game) {
        while (!D::i<SinglePlayerEventManager>()) game.engine.seconds(0.1);
        breakOffTalk();
        hearFirstTalk();
        auto events = D::i<SinglePlayerEventManager>();
        auto map = events->getEventByName("buoys");
        events->debugActivateEvent(map, DateTimeProvider::now() + std::chrono::days(1));
        game.engine.seconds(1);
        return map.as<LevelsChainSingleEvent>();
    }
    // Stops any conversation on the way and returns as soon as the play icon is shown. After 200
    // steps of 0.1 s, that is 20 s of game time, it reports a failure, but the caller goes on.
    static void visit(PlayedGame& game, const Ref<LevelsChainSingleEvent>& map) {
        map->goToSingleEventsScene();
        for (int i = 0; i < 200; ++i) {
            game.engine.seconds(0.1);
            if (DialogueManager::isConversationActive()) DialogueManager::stopConversation();
            auto scene = Scenes::find<SingleEventsLobby>();
            if (scene && scene->playIcon->node()->isActiveInTree()) return;
        }
        ADD_FAILURE() << "the map never lets the player go on";
    }

    // The folder lies inside root, so it is initialised second, and one remove_all clears the
    // player and the copies.
    const std::filesystem::path root = testing::TempDir() + "map-payments-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(MapPaymentsTest, anEndAtAnyCallThatChangesAFileNeitherLosesAGiftNorGivesItTwice) {
    auto& folders = shared<Folders>();
    End end = runInProcess([&] {
        PlayedGame game(folder);
        auto buoys = map(game);
        // With two levels done, the next win is the third level, the one with the gift. It has to
        // be saved before the watch begins, or copy 0 would not match the amounts noted below.
        buoys->debugSetProgress(2);
        ASSERT_TRUE(game.isSaved());
        folders.gold = game.count("gold");
        folders.gifts = game.count(gift);
        KeptFolders kept(root, folder);
        kept.watch();
        ASSERT_TRUE(D::i<IGameSceneLoader>()->loadLevel(buoys->currentLevel()));
        for (int i = 0; i < 100 && !S::di<FMInGameCycleController>(); ++i) game.engine.seconds(0.1);
        game.engine.seconds(3);
        S::di<FMInGameCycleController>()->winToWin();
        game.engine.seconds(1);
        // The visit belongs to the watched stretch, so there are copies from before the win, after
        // it, and after the gift.
        visit(game, buoys);
        EXPECT_TRUE(game.isSaved());
        folders.count = kept.end();
    });
    ASSERT_EQ(end, End::Normal);
    EXPECT_GT(folders.count, 2);
    for (int i = 0; i < folders.count; i++) {
        end = runInProcess([&] {
            PlayedGame game(root / std::to_string(i));
            auto buoys = map(game);
            // Read before the visit: progress is 2 in a copy from before the win and 3 in a later
            // one.
            bool isWon = buoys->levelsProgress() == 3;
            EXPECT_EQ(game.count("gold") > folders.gold, isWon) << "the level counts whole or not at all";
            visit(game, buoys);
            // The bool counts as 0 or 1. With no horn at first, a won copy must end with exactly
            // 1, whether it was taken before or after the horn was given.
            EXPECT_EQ(game.count(gift), folders.gifts + isWon);
            EXPECT_EQ(buoys->lastRewardedLevel(), isWon ? 3 : 2);
        });
        EXPECT_EQ(end, End::Normal) << "folder " << i;
    }
}

}
