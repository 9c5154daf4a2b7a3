// What the night sky gives, with an end of the program at every single call that changes the player's progress.
#include "core/acts/Act.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/darkmode/DarkMode.h"
#include "live/darkmode/DarkModeController.h"
#include "tests/support/QuietStory.h"
#include "tests/tools/life/KeptFolders.h"
#include "tests/tools/life/Processes.h"

namespace game {

// Wins one level of the night sky in a process of its own while KeptFolders fills numbered folders
// in root, then starts the game from each of them and checks what the player has. The counts of
// the first process reach the test and the later processes through shared memory. Each later start
// works out from its own folder whether the level was won, lets the sky finish its show, and
// expects the gift once if it was and not at all otherwise.
class SkyPaymentsTest : public testing::TestWithParam<int> {
protected:
    struct Folders {
        int count, gold, gifts; // the player had so much of both
    };
    struct Case {
        int levels; // of the boot, that are light before
        const char* gift;
        int amount;
    };
    static constexpr std::array cases{Case{1, "boostSwapElements", 1}, Case{3, "gold", 60}};

    ~SkyPaymentsTest() override { std::filesystem::remove_all(root); }

    static Ref<DarkModeController> sky(PlayedGame& game) {
        while (!D::i<DarkModeController>() || D::i<DarkModeController>()->model().constellations().empty())
            game.engine.seconds(0.1);
        breakOffTalk();
        hearFirstTalk();
        return D::i<DarkModeController>();
    }
    // Until all that was won is light.
    static void look(PlayedGame& game, const Ref<DarkModeController>& sky) {
        sky->openDarkMode();
        // Gives up after 300 steps of 0.1, which is 30 seconds of the game. A visible button isn't
        // enough to return: while completedLevelQuantity() isn't zero, some won level is still
        // waiting, and the caller would count too early.
        for (int i = 0; i < 300; ++i) {
            game.engine.seconds(0.1);
            auto view = Scenes::find<DarkMode>();
            bool isDone =
                view && (view->icon->node()->isActiveInTree() || view->nextButtonNotify->isActiveInTree());
            if (isDone && !sky->model().completedLevelQuantity()) return;
        }
        ADD_FAILURE() << "the sky never lets the player go on";
    }

    // folder is built from root, so root has to stay declared before it.
    const std::filesystem::path root = testing::TempDir() + "sky-payments-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_P(SkyPaymentsTest, anEndAtAnyCallThatChangesAFileLosesNoWonLevelAndPaysEachRewardOnce) {
    auto& one = cases[size_t(GetParam())];
    auto& folders = shared<Folders>();
    End end = runInProcess([&] {
        PlayedGame game(folder);
        auto night = sky(game);
        Act::of({"won", "45"})->begin();
        game.engine.seconds(0.5);
        night->model().debugSet("boot", one.levels, 0);
        look(game, night);
        ASSERT_TRUE(game.isSaved());
        // Counted after the first look and before the level, so anything that the levels set by
        // debugSet bring is already in this number.
        folders.gifts = game.count(one.gift);
        KeptFolders kept(root, folder);
        kept.watch();
        ASSERT_TRUE(D::i<IGameSceneLoader>()->loadLevel(night->model().nextLevel()));
        for (int i = 0; i < 100 && !S::di<FMInGameCycleController>(); ++i) game.engine.seconds(0.1);
        game.engine.seconds(3);
        S::di<FMInGameCycleController>()->winToWin();
        game.engine.seconds(1);
        // The second look hasn't run yet, so the 60 gold for the constellation has to come on top
        // of this.
        folders.gold = game.count("gold"); // with that of the level
        EXPECT_EQ(night->model().completedLevelQuantity(), 1);
        look(game, night);
        EXPECT_TRUE(game.isSaved());
        folders.count = kept.end();
    });
    ASSERT_EQ(end, End::Normal);
    EXPECT_GT(folders.count, 2);
    for (int i = 0; i < folders.count; i++) {
        end = runInProcess([&] {
            PlayedGame game(root / std::to_string(i));
            auto night = sky(game);
            auto& model = night->model();
            // This has to be read before look(), which uses up the completed levels. With one
            // level light before, a win gives a sum of 2, and 2 > 1. A finished constellation sets
            // levelsDone() back to 0, so the sum alone would miss that win.
            bool isWon = model.completedLevelQuantity() + model.levelsDone() > one.levels ||
                         model.completedConstellationQuantity() > 0;
            look(game, night);
            bool isWhole = one.levels == 3 && isWon;
            EXPECT_EQ(model.completedConstellationQuantity(), isWhole);
            EXPECT_EQ(model.levelsDone(), isWhole ? 0 : one.levels + isWon);
            bool isGold = std::string(one.gift) == "gold";
            // The level itself brings gold too, so a won folder in the gold case is measured from
            // the later count, and gold + 60 is expected. Without the win, and for the other gift,
            // the earlier count is the base.
            int before = isGold && isWon ? folders.gold : folders.gifts;
            EXPECT_EQ(game.count(one.gift), before + isWon * one.amount);
        });
        EXPECT_EQ(end, End::Normal) << "folder " << i;
    }
}

INSTANTIATE_TEST_SUITE_P(Of, SkyPaymentsTest, testing::Range(0, 2),
                         [](auto& info) { return info.param ? "AConstellation" : "AStar"; });

}
