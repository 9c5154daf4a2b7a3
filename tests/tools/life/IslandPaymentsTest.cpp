// What a player pays for on the island, with an end of the program at every single call that changes a file.
#include "core/steplets/DateTimeProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Maths.h"
#include "lobby/save/IsoModelUserData.h"
#include "lobby/select/IsoMovableObject.h"
#include "quests/questlog/UIQuestLogWindowExtended.h"
#include "tests/tools/life/KeptFolders.h"
#include "tests/tools/life/Processes.h"

namespace game {

// Plays six steps of paying and building once, in one process, while the player's folder is copied
// before each call that changes a file. Then each copy made during the steps is started in a
// process of its own, where checkBooks compares the balance with what stands on the island. The
// rule is that what is left and what was paid for add up to the 20 stars and 1000 gold given at
// the start.
class IslandPaymentsTest : public testing::Test {
protected:
    static constexpr int givenStars = 20, givenGold = 1000, lookPrice = 250, hurryPrice = 20;
    struct Step {
        const char* name;
        std::function<void(PlayedGame&)> play;
    };
    // Filled by the process that plays and read by the one that checks, so it holds plain numbers
    // in shared memory; a vector's elements would stay in the first process. There is room for 100
    // folders, and at() throws beyond that.
    struct Folders { // as they were before each call that changed a file of the progress: 0, 1, …
        int count;
        std::array<size_t, 100> steps; // in which step that was
    };

    ~IslandPaymentsTest() override { std::filesystem::remove_all(root); }

    // The gold that the hurry must have cost by now. From that step on, a hut that is no longer
    // building means the price is gone, while one still building means nothing was taken. So the
    // payment and the end of the building have to reach the disk together.
    static int hurried(bool isBefore) {
        if (isBefore) return 0;
        auto hut = IslandPlayer::thing("hut")->model()->isoUserData();
        return hut->buildStateName().empty() || hut->buildStartedAt() == 0 ? hurryPrice : 0;
    }

    // The player goes on after the accident: what was paid gets built, and nothing is paid again.
    static void checkBooks(const std::filesystem::path& folder, bool isBeforeHurry) {
        PlayedGame game(folder);
        auto expectBalance = [&](const char* when) {
            EXPECT_EQ(game.count("rum"), givenStars - game.starsOfPaidTasks()) << when;
            // Before a look is chosen the list is empty: 0 - 1 gives -1 and max makes it 0. The
            // cast to int comes first, as an unsigned size would wrap around. With two looks and
            // the hurry paid, 1000 - 250 - 20 = 730 gold is left.
            int looks = std::max(0, int(game.boughtLooks("hut").size()) - 1); // the first comes with the task
            EXPECT_EQ(game.count("gold"), givenGold - looks * lookPrice - hurried(isBeforeHurry)) << when;
        };
        expectBalance("after the accident");
        // Kept from before the player goes on, so that a second charge for the same task or
        // building shows below.
        int stars = game.count("rum"), gold = game.count("gold");
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() +
                                    std::chrono::hours(1)); // all buildings are ready
        EXPECT_TRUE(game.island.finishTask());
        game.expectPaidThingsStand();
        EXPECT_EQ(game.count("rum"), stars);
        EXPECT_EQ(game.count("gold"), gold);
        // The bench was restored before the first folder was kept, so this holds for every folder,
        // also for one from the middle of its move.
        EXPECT_EQ(game.island.thing("bench")->currentStateSilent()->name, "restored");
    }

    const std::filesystem::path root = testing::TempDir() + "payments-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(IslandPaymentsTest, anEndAtAnyCallThatChangesAFileCostsNothingAndRepeatsNothing) {
    // The index of the hurry in steps below; it has to follow if their order changes.
    constexpr size_t hurry = 2;
    // Each step goes on from where the one before left the game, so they can't be swapped or
    // played alone.
    const Step steps[] = {
        {"a task is paid",
         [](PlayedGame& game) {
             EXPECT_TRUE(game.island.tasks()->doIt());
             game.engine.seconds(2);
         }},
        {"a look is chosen, and its building begins",
         [](PlayedGame& game) {
             for (int tries = 0; tries < 5 && !game.island.thing("hut")->isBuilding(); tries++) {
                 game.island.acceptLook(1);
                 game.engine.seconds(1);
             }
             EXPECT_TRUE(game.island.thing("hut")->isBuilding());
         }},
        {"the building is hurried",
         [](PlayedGame& game) {
             EXPECT_TRUE(game.island.field()->buyRushing("hut", hurryPrice));
             game.engine.seconds(0.5);
         }},
        {"it is finished",
         [](PlayedGame& game) {
             game.island.thing("hut")->onBuildCompleted();
             EXPECT_TRUE(game.island.finishTask()); // and talked about
         }},
        {"another look is bought",
         [](PlayedGame& game) {
             EXPECT_TRUE(game.island.openChoice("hut"));
             game.island.acceptLook(2);
             game.engine.seconds(1);
         }},
        {"a decoration is moved",
         [](PlayedGame& game) {
             auto bench = game.island.thing("bench").as<IsoMovableObject>();
             bench->moveObject();
             bench->isoObject()->setPosition(bench->isoObject()->position() + Vec3(1, 0, 0));
             bench->onButtonYes();
             game.engine.seconds(0.5);
         }},
    };
    auto& folders = shared<Folders>();
    End end = runInProcess([&] {
        PlayedGame game(folder);
        D::i<PersistentPrefsManager>()->set(UIQuestLogWindowExtended::hintPref,
                                            "1"); // it would hold the list open
        D::i<BaseResourcesController>()->setResourceValue("rum", givenStars);
        D::i<BaseResourcesController>()->setResourceValue("gold", givenGold);
        ASSERT_TRUE(game.island.finishTask());
        // These tasks are paid from the given stars too, and starsOfPaidTasks has to count them
        // for the balance to come out.
        for (int task = 0; task < 4; task++) {
            ASSERT_TRUE(game.island.tasks()->doIt());
            ASSERT_TRUE(game.island.finishTask());
        }
        game.island.field()->changeIsoStaticObjectState("bench", "restored");
        // Everything so far has to be on the disk before the watch begins, or its writes would be
        // counted to the first step.
        ASSERT_TRUE(game.isSaved());

        KeptFolders kept(root, folder);
        folders.count = kept.keep(); // before the first step
        kept.watch();
        for (size_t step = 0; step < std::size(steps); step++) {
            int before = folders.count;
            steps[step].play(game);
            // The step's writes have to be through before its last folder is kept, else they would
            // fall to the next step.
            EXPECT_TRUE(game.isSaved());
            folders.count = kept.keep();
            EXPECT_GT(folders.count, before) << "nothing was saved when " << steps[step].name;
            // If count was 1 before the step and is 4 now, folders 1, 2 and 3 belong to it.
            for (int i = before; i < folders.count; i++) folders.steps.at(size_t(i)) = step;
        }
        kept.end();
    });
    ASSERT_EQ(end, End::Normal);
    // Folder 0 is the state before the first step and belongs to none, so the checks begin at 1.
    for (int i = 1; i < folders.count; i++) {
        size_t step = folders.steps[size_t(i)];
        end = runInProcess([&] { checkBooks(root / std::to_string(i), step < hurry); });
        EXPECT_EQ(end, End::Normal) << "folder " << i << ", when " << steps[step].name;
    }
}

}
