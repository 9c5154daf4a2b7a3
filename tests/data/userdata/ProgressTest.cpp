// The player's progress over several runs of the program.
#include "core/ports/Toast.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "engine/base/Workers.h"
#include "tests/data/userdata/GameRun.h"
#include "tests/support/ChanceSeed.h"

#include <gtest/gtest.h>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace game {

// Runs the program again and again over one folder and checks that counts and texts come back
// after a restart, a damaged file, a failed save and a kill at a random moment, and that they are
// gone after a reset. Changes go through run.manager and are read in the same run or in a later
// one. The inner braces matter: the destructor of GameRun saves, so the file is complete only
// behind them. The process id in the folder's name keeps test processes that run side by side
// apart.
class ProgressTest : public testing::Test {
protected:
    void SetUp() override { std::filesystem::remove_all(folder); }
    void TearDown() override { std::filesystem::remove_all(folder); }
    std::string file() { return Files::read(folder / "ud.json").value_or("none"); }

    const std::filesystem::path folder = testing::TempDir() + "progress-" + std::to_string(getpid());
};

TEST_F(ProgressTest, isThereAfterARestart) {
    {
        GameRun run(folder);
        run.manager->applyUDModifications({run.more("gold", 2)}); // waits for the data
        run.load();
        EXPECT_EQ(run.count("gold"), 2);
        // Gold goes from 2 to 7 and then to 6. No model is called pearl, and that entry must not
        // stop the ones after it.
        run.manager->applyUDModifications(
            {run.more("gold", 5), run.more("pearl", 1), run.pref("name", "'Ann'"), run.more("gold", -1)});
    }
    EXPECT_NE(file().find(R"("gold":{"count":6)"), std::string::npos) << file();
    GameRun run(folder);
    run.load();
    EXPECT_EQ(run.count("gold"), 6);
    EXPECT_EQ(run.count("exp"), 0);
    EXPECT_EQ(run.pref("name"), "'Ann'");
}

TEST_F(ProgressTest, keepsWhatBelongsToEntitiesThatComeLater) {
    // The first run has no pearl but writes the file anew for its gold, so the entry must survive
    // in a file saved by a run that can't use it. Its count is a text here and still has to be
    // read as 7.
    Files::replace(folder / "ud.json", R"({"resources":{"pearl":{"count":"7", "unknown":1}}})");
    {
        GameRun run(folder);
        run.load();
        run.manager->applyUDModifications({run.more("gold", 1)});
        run.game.frames(2);
    }
    GameRun run(folder);
    run.load();
    run.add("pearl", 3);
    auto pearls = run.models->getModels(Type::of<ResourceModel>());
    // add() told only the model manager. This hands the new pearl, the last in the list, to the
    // user data manager, and its stored count can be read afterwards.
    run.manager->addOrUpdateModels({{&Type::of<ResourceModel>(), {pearls.back()}}}, {});
    EXPECT_EQ(run.count("pearl"), 7);
    EXPECT_EQ(run.count("gold"), 1);
}

TEST_F(ProgressTest, changesInEventsFollowTheOthers) {
    GameRun run(folder);
    run.load();
    auto exp = run.models->getModel<ResourceModel>("exp")->resourceUserData();
    auto* gold = static_cast<GEUDFieldNumeric*>(
        run.models->getModel<ResourceModel>("gold")->resourceUserData()->field("count"));
    // The change made in here has to wait until the running list is done. Exp is held at 0 by the
    // -5, goes to 1, and then gets its 10, which makes 11. Applied at once, it would be 10 - 5 + 1
    // = 6.
    gold->valueChangeEvent.add([&](int, int now) {
        if (now == 1) run.manager->applyUDModifications({run.more("gold", 10), run.more("exp", 10)});
    });
    run.manager->applyUDModifications({run.more("gold", 1), run.more("exp", -5), run.more("exp", 1)});
    EXPECT_EQ(run.count("gold"), 11);
    EXPECT_EQ(run.count("exp"), 11) << "within its bounds to the last";
}

TEST_F(ProgressTest, tellsWhatIsTooMuch) {
    GameRun run(folder);
    run.load();
    EXPECT_TRUE(run.manager->checkUDModificationsApplying({}));
    EXPECT_TRUE(run.manager->checkUDModificationsApplying({run.more("gold", 1)}));
    // One change that doesn't fit refuses the whole list: exp is 0 and can't go down, though the
    // gold would fit. A resource without a model is refused as well, while an empty list passes.
    EXPECT_FALSE(run.manager->checkUDModificationsApplying({run.more("gold", 1), run.more("exp", -1)}));
    EXPECT_FALSE(run.manager->checkUDModificationsApplying({run.more("pearl", 1)}));
}

TEST_F(ProgressTest, aDamagedFileCostsNothing) {
    {
        GameRun run(folder);
        run.load();
        run.manager->applyUDModifications({run.more("gold", 5)});
    }
    std::string whole = file();
    auto progress = [](std::string text) { // numbers that were read may be written as texts
        std::erase(text, '"');
        return text.substr(0, text.find("checksum"));
    };
    std::vector<std::string> damages;
    // Cuts the file off at every seventh length, beginning with an empty file.
    for (size_t length = 0; length < whole.size(); length += 7) damages.push_back(whole.substr(0, length));
    // Flips one bit in each copy. Bit 13, for example, is bit 5 of byte 1, so that byte is changed
    // by 32. Steps of 5 reach all eight places within a byte in turn.
    for (size_t bit = 0; bit < 8 * whole.size(); bit += 5) {
        damages.push_back(whole);
        damages.back()[bit / 8] ^= char(1 << bit % 8);
    }
    for (auto& damage : damages) {
        SCOPED_TRACE(damage);
        Files::replace(folder / "ud.json", damage);
        // Takes away what was told before, so that the one log counted below comes from this load.
        Toast::takeNews();
        GameRun run(folder);
        run.load();
        EXPECT_EQ(run.count("gold"), 5);
        EXPECT_EQ(Toast::takeNews().newLogs.size(), 1u);
        EXPECT_EQ(Files::read(folder / "ud.json.damaged"), damage);
        // Read while the run still lives, so it is the loading that put the good file back and not
        // the save in the destructor. The next round needs that good state again.
        EXPECT_EQ(progress(file()), progress(whole));
    }
    // As long as ud.json itself is whole, a broken copy does no harm and isn't even mentioned.
    Files::replace(folder / "ud.json.copy", "damaged, too");
    GameRun run(folder);
    run.load();
    EXPECT_EQ(run.count("gold"), 5);
    EXPECT_TRUE(Toast::takeNews().newLogs.empty());
}

TEST_F(ProgressTest, aFailedSaveIsToldOnceAndTriedAgain) {
    GameRun run(folder);
    run.load();
    int errors = 0;
    run.manager->runtimeErrorEventHandler.add([&] { ++errors; });
    // The x inside keeps the folder from being empty, since an empty one could simply be removed.
    std::filesystem::create_directories(folder / "ud.json.new/x"); // in the way of the new file
    Toast::takeNews();
    run.manager->applyUDModifications({run.more("gold", 5)});
    bool isShown = false;
    // Called between 0.4 and 0.6 seconds although nothing was saved: the wait has a limit, and the
    // change stays due.
    run.manager->whenSaved([&] { isShown = true; });
    run.game.seconds(0.4);
    EXPECT_FALSE(isShown);
    run.game.seconds(0.2);
    EXPECT_TRUE(isShown) << "a full disk doesn't hold up the player";
    EXPECT_EQ(errors, 1);
    run.game.seconds(5);
    // The second try comes within 5 seconds of the first checks, the third not within the next 5,
    // so the pauses grow.
    EXPECT_EQ(errors, 2);
    run.game.seconds(5);
    EXPECT_EQ(errors, 2) << "ever less often";
    // A new change doesn't wait for the long pause to end: it is tried within 0.2 seconds. Three
    // errors so far, but just one log for the player.
    run.manager->applyUDModifications({run.more("gold", 5)});
    run.game.seconds(0.2);
    EXPECT_EQ(errors, 3);
    EXPECT_EQ(Toast::takeNews().newLogs.size(), 1u);

    std::filesystem::remove_all(folder / "ud.json.new");
    // Long enough for the next delayed try. Both changes are in the file then, 5 + 5 = 10.
    run.game.seconds(60);
    EXPECT_NE(file().find(R"("gold":{"count":10)"), std::string::npos);
    EXPECT_EQ(Toast::takeNews().newLogs.size(), 1u) << "it works again";
}

TEST_F(ProgressTest, whatCouldNotBeSavedIsSavedWhenTheGameEnds) {
    {
        GameRun run(folder);
        run.load();
        std::filesystem::create_directories(folder / "ud.json.new/x");
        run.manager->applyUDModifications({run.more("gold", 5)});
        // Gives the save a chance to fail. The way is cleared right before the run ends, which
        // leaves the saving to the destructor.
        run.game.frames(2);
        std::filesystem::remove_all(folder / "ud.json.new");
    }
    GameRun run(folder);
    run.load();
    EXPECT_EQ(run.count("gold"), 5);
}

TEST_F(ProgressTest, startsAnew) {
    {
        GameRun run(folder);
        run.load();
        run.manager->applyUDModifications({run.more("gold", 5), run.pref("name", "Ann")});
        // Lets the progress get into the file first, so that a reset which cleared only the memory
        // would show in the next run.
        run.game.frames(2);
        run.manager->resetLocalProgress();
        EXPECT_EQ(run.count("gold"), 0);
    }
    GameRun run(folder);
    run.load();
    EXPECT_EQ(run.count("gold"), 0);
    EXPECT_EQ(run.pref("name"), "none");
}

// What a process that will be killed tells its parent.
struct Steps {
    // Atomic, because the parent reads them while the child is writing.
    std::atomic<int> applied, saved, begun; // the last one counts the processes that came to play
};

// Every step gives one gold and one exp, so that half a step shows.
[[noreturn]] static void playUntilKilled(const std::filesystem::path& folder, Steps& steps) {
    GameRun run(folder);
    // A fork takes along only the thread that called it, so the child starts workers of its own.
    Workers::start(3);
    run.load();
    ++steps.begun;
    for (;;) {
        // Raised before the change is made, so it is an upper bound whenever the kill comes: with
        // 7 gold it says 8 before the eighth is there.
        steps.applied = run.count("gold") + 1;
        run.manager->applyUDModifications({run.more("gold", 1), run.more("exp", 1)});
        run.game.frames(1);
        // Takes the count as it was when the save was asked for, as it may have grown by the time
        // the answer comes. Set only after success, saved is the lower bound.
        run.storage->save([&, gold = run.count("gold")](bool isSaved) {
            if (isSaved) steps.saved = gold;
        });
    }
}

TEST_F(ProgressTest, survivesAnEndAtAnyMoment) {
    uint64_t seed = chanceSeed();
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    // Mapped as shared before the fork. The child would only change its own copy of an ordinary
    // variable.
    void* shared = mmap(nullptr, sizeof(Steps), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
    auto& steps = *new (shared) Steps();
    for (int i = 0; i < 100; i++) {
        // The counters go on over all the children, so this child's progress is measured against
        // where they stood before it.
        int begun = steps.begun, saved = steps.saved;
        pid_t child = fork();
        if (child == 0) playUntilKilled(folder, steps);
        // Half of them die at any moment of their start, the others while they play, every second of these not before
        // something is saved, however slow the machine is.
        auto isDue = [&] { return i % 4 == 3 ? steps.saved > saved : i % 2 == 0 || steps.begun > begun; };
        // With i = 0 or 2 the child is due at once, with 1 after it has loaded, with 3 after a
        // save. After 10,000 tries, ten seconds or more, it is killed anyway.
        for (int tries = 0; !isDue() && tries < 10'000; ++tries)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        std::this_thread::sleep_for(std::chrono::microseconds(random.range(0, 30'000)));
        kill(child, SIGKILL);
        // Waits until the child is really gone, so that two processes never work in the folder at
        // the same time.
        waitpid(child, nullptr, 0);
        GameRun run(folder);
        run.load();
        ASSERT_EQ(run.count("gold"), run.count("exp"));
        ASSERT_GE(run.count("gold"), steps.saved);
        ASSERT_LE(run.count("gold"), steps.applied);
    }
    // Without one successful save the lower bound would have been 0 all along and proved nothing.
    EXPECT_GT(steps.saved, 0);
    munmap(shared, sizeof(Steps));
}

}
