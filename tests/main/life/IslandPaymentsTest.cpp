// What a player pays for on the island, with an end of the program at every single call that changes a file.
#include "core/steplets/DateTimeProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Files.h"
#include "engine/base/Maths.h"
#include "lobby/world/save/IsoModelUserData.h"
#include "lobby/world/select/IsoMovableObject.h"
#include "tests/main/life/PlayedGame.h"
#include "tests/main/life/Processes.h"
#include "tests/support/FaultyDisk.h"

namespace game {

// Plays a row of steps one after the other on the same folder, each in a process of its own, and
// keeps a copy from before each call at which the progress was new. From each copy the game is
// then started again and its books are checked.
class IslandPaymentsTest : public testing::Test {
protected:
    // What the player is given at first, and the prices with which the books are reckoned. The
    // prices must agree with what the game takes.
    static constexpr int givenStars = 20, givenGold = 1000, lookPrice = 250, hurryPrice = 20;
    struct Step {
        const char* name;
        std::function<void(PlayedGame&)> play;
    };

    ~IslandPaymentsTest() override { std::filesystem::remove_all(root); }

    // The databases are large, and none of the steps changes them.
    static void copy(const std::filesystem::path& from, const std::filesystem::path& to) {
        // Clears the target first, since the numbers are used again for each step and nothing of
        // an earlier copy may remain.
        std::filesystem::remove_all(to);
        std::filesystem::create_directories(to);
        // Databases are linked, which is quick, but all copies then share one content: a step that
        // wrote to a database in place would change it in each of them.
        for (auto& file : std::filesystem::directory_iterator(from))
            if (file.path().extension() == ".sqlite")
                std::filesystem::create_hard_link(file, to / file.path().filename());
            else
                std::filesystem::copy(file, to / file.path().filename(),
                                      std::filesystem::copy_options::recursive);
    }
    // Plays the step, and keeps the folder as it was before each call that changed a file, and at the end: a number each.
    int playAndKeepFolders(const Step& step) {
        // Shared memory, because the child process counts and this one needs the number after its
        // end.
        int& folders = shared<int>();
        End end = runInProcess([&] {
            PlayedGame game(folder);
            game.engine.seconds(1);
            std::set<std::string> known;
            auto keep = [&] {
                std::string progress = Files::read(folder / "ud.json").value_or("none");
                // A progress that was seen before isn't copied again, even if others came between.
                // The counter names the folder and goes up only for a new one.
                if (known.insert(progress).second) copy(folder, root / std::to_string(folders++));
            };
            FaultyDisk::watch(folder);
            FaultyDisk::beforeCall = keep;
            step.play(game);
            EXPECT_TRUE(game.isSaved());
            // The hook refers to local variables and has to go before they do. The last call then
            // keeps the state at the end, which no further file change would have brought.
            FaultyDisk::beforeCall = {};
            keep();
        });
        EXPECT_EQ(end, End::Normal);
        return folders;
    }

    // The gold that hurrying must have cost according to the saved hut. Before that step it is
    // nothing. Later a hut that is still being built hasn't been paid for, and one without a
    // running building has cost 20.
    static int hurried(bool isBefore) {
        if (isBefore) return 0;
        auto hut = IslandPlayer::thing("hut")->model()->isoUserData();
        return hut->buildStateName().empty() || hut->buildStartedAt() == 0 ? hurryPrice : 0;
    }

    // The player goes on after the accident: what was paid gets built, and nothing is paid again.
    static void checkBooks(const std::filesystem::path& folder, bool isBeforeHurry) {
        // Starts from the copy like a player who comes back, checks the balance, then lets the
        // building end and the task finish.
        PlayedGame game(folder);
        auto expectBalance = [&](const char* when) {
            EXPECT_EQ(game.count("rum"), givenStars - game.starsOfPaidTasks()) << when;
            // The lower bound of 0 is for a hut without a look. With two looks one was paid for,
            // so after hurrying 1000 - 250 - 20 = 730 gold are left.
            int looks = std::max(0, int(game.boughtLooks("hut").size()) - 1); // the first comes with the task
            EXPECT_EQ(game.count("gold"), givenGold - looks * lookPrice - hurried(isBeforeHurry)) << when;
        };
        expectBalance("after the accident");
        // Remembered after the first check, so that any payment made while going on shows up as a
        // difference.
        int stars = game.count("rum"), gold = game.count("gold");
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() +
                                    std::chrono::hours(1)); // all buildings are ready
        EXPECT_TRUE(game.island.finishTask());
        game.expectPaidThingsStand();
        EXPECT_EQ(game.count("rum"), stars);
        EXPECT_EQ(game.count("gold"), gold);
        EXPECT_EQ(game.island.thing("bench")->currentStateSilent()->name, "restored");
    }

    const std::filesystem::path root = testing::TempDir() + "payments-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(IslandPaymentsTest, anEndAtAnyCallThatChangesAFileCostsNothingAndRepeatsNothing) {
    // Prepares the player's folder in a process of its own, so that the steps start from what was
    // really saved.
    End end = runInProcess([&] {
        PlayedGame game(folder);
        D::i<BaseResourcesController>()->setResourceValue("rum", givenStars);
        D::i<BaseResourcesController>()->setResourceValue("gold", givenGold);
        for (int task = 0; task < 4; task++) {
            ASSERT_TRUE(game.island.tasks()->doIt());
            ASSERT_TRUE(game.island.finishTask());
        }
        // Set directly and without payment, so that the last step has a bench to move and the
        // state of the bench can be checked after each start.
        game.island.field()->changeIsoStaticObjectState("bench", "restored");
        ASSERT_TRUE(game.isSaved());
    });
    ASSERT_EQ(end, End::Normal);
    // The order matters, as each step goes on from the folder that the one before has left: the
    // hut must be in building to be hurried, and finished before another look is bought.
    const Step steps[] = {
        {"a task is paid",
         [](PlayedGame& game) {
             EXPECT_TRUE(game.island.tasks()->doIt());
             game.engine.seconds(1.5);
         }},
        {"a look is chosen, and its building begins",
         [](PlayedGame& game) {
             // Accepts the look up to five times, a second apart, and stops as soon as the hut is
             // being built.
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
             game.engine.seconds(1);
         }},
        {"another look is bought", [](PlayedGame& game) { game.island.chooseLook("hut", 2); }},
        {"a decoration is moved",
         [](PlayedGame& game) {
             // Takes up the bench, shifts it by one along x and confirms with the yes button, as a
             // player would.
             auto bench = game.island.thing("bench").as<IsoMovableObject>();
             bench->moveObject();
             bench->isoObject()->setPosition(bench->isoObject()->position() + Vec3(1, 0, 0));
             bench->onButtonYes();
             game.engine.seconds(0.5);
         }},
    };
    bool isBeforeHurry = true;
    for (auto& step : steps) {
        SCOPED_TRACE(step.name);
        // True for the first two steps only. From the third on, where the hurrying itself is
        // played, a copy may be from before or after the payment, and the hut has to tell which.
        isBeforeHurry = isBeforeHurry && &step < steps + 2;
        int folders = playAndKeepFolders(step);
        // There must be at least one state from before the change and one from after it.
        EXPECT_GT(folders, 1) << "nothing was saved";
        for (int i = 0; i < folders; i++) {
            // The check plays on in the numbered copy and not in the player's folder, so the next
            // step finds that undisturbed.
            End end = runInProcess([&] { checkBooks(root / std::to_string(i), isBeforeHurry); });
            EXPECT_EQ(end, End::Normal) << "folder " << i;
        }
    }
}

}
