// The story, broken off at any moment. Whoever goes on from there has paid each star once, and comes to the same island as who
// was never disturbed.
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"
#include "quests/questlog/QuestPopupButton.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"

namespace game {

class BrokenOffStoryTest : public testing::Test {
protected:
    static constexpr int every = 80; // of the saves of the first day is tried; 1 tries all
    static constexpr const char* endOfFirstDay = "pier_done";
    static std::string endOfStory() { return StoryQuests::instance()->quests.back().name; }

    ~BrokenOffStoryTest() override { std::filesystem::remove_all(root); }

    static bool isOver(const std::string& quest) {
        return QuestLog::getQuestState(quest) >= QuestState::ReadyToBeAbandoned;
    }

    // Until the next task can be paid. What is over may wait in the list for its end.
    static bool finishTask(PlayedGame& game) {
        constexpr int patience = 60; // seconds
        if (game.island.finishTask(patience)) return true;
        if (auto button = S::di<QuestPopupButton>()) button->click();
        return game.island.finishTask();
    }

    // Until that quest is over; levels are won whenever stars are lacking.
    void playOn(PlayedGame& game, const std::string& lastQuest, const Action<std::string>& finished = {}) {
        std::string begun = game.island.state();
        ASSERT_TRUE(finishTask(game))
            << "at first " << begun << "; before " << lastQuest << ": " << game.island.state();
        while (!isOver(lastQuest)) {
            auto tasks = game.island.tasks();
            std::string quest = tasks->current()->name;
            for (int stars = 0; stars < 5 && !tasks->canPay(); ++stars) game.winLevel(10);
            ASSERT_TRUE(tasks->doIt()) << quest;
            ASSERT_TRUE(finishTask(game)) << quest;
            ASSERT_TRUE(isOver(quest)) << quest;
            finished(quest);
        }
        EXPECT_TRUE(game.isSaved());
    }

    // Once all stands: the things of a group go up one after the other, also when their quest is over.
    static std::string island(PlayedGame& game) {
        game.engine.seconds(5);
        std::string text;
        for (auto& [name, object] : game.island.field()->objects())
            if (auto thing = object.as<AbstractIsoStaticObject>(); thing && thing->currentStateSilent())
                text += name + " " + thing->currentStateSilent()->name + "\n";
        return text;
    }

    static void expectBalance(PlayedGame& game) {
        int levels = 0;
        for (auto& one : game.possessions()) levels += one.starts_with("level ");
        EXPECT_EQ(game.count("rum"), levels - game.starsOfPaidTasks());
    }

    // What a kill at this moment would leave. The game may be writing there.
    void keepFolder() {
        auto copy = root / std::to_string(++kept);
        for (int tries = 1; tries <= 100; ++tries) {
            try {
                return PlayedGame::copy(folder, copy);
            } catch (const std::filesystem::filesystem_error& error) {
                if (tries == 100) ADD_FAILURE() << error.what();
            }
        }
    }

    // Some saves of the first day, and then moments of chance.
    void keepFolders() {
        FaultyDisk::watch(folder);
        FaultyDisk::beforeCall = [this, known = std::string(), saves = 0]() mutable {
            std::string progress = Files::read(folder / "ud.json").value_or("");
            if (std::exchange(known, progress) == progress || isAfterFirstDay) return;
            if (saves++ % every == 0) keepFolder();
        };
    }
    void keepNext() {
        constexpr double lengthOfStory = 1000; // seconds
        double pause = chance.value() * 2 * lengthOfStory / Endurance::kills;
        StepletRunner::immortalInstance()->delayedCall({[this] {
                                                           keepFolder();
                                                           keepNext();
                                                       }},
                                                       pause, true);
    }

    const std::filesystem::path root = testing::TempDir() + "story-" + std::to_string(getpid()),
                                folder = root / "player";
    int& kept = shared<int>(); // copies of the folder: 1, 2, …
    Random chance{Endurance::seed};
    std::atomic<bool> isAfterFirstDay = false;
};

TEST_F(BrokenOffStoryTest, goesOnAsIfNothingHadHappened) {
    ASSERT_EQ(runInProcess([&] {
                  PlayedGame game(folder);
                  keepFolders();
                  playOn(game, endOfStory(), [&](const std::string& quest) {
                      Files::replace(root / quest, island(game));
                      if (quest != endOfFirstDay) return;
                      isAfterFirstDay = true;
                      keepNext();
                  });
                  expectBalance(game);
              }),
              End::Normal);
    EXPECT_GE(kept, 2);
    std::string broken; // told at the end, as processes take over what has failed before
    for (int copy = 1; copy <= kept; ++copy) {
        End end = runInProcess([&] {
            PlayedGame game(root / std::to_string(copy));
            expectBalance(game);
            auto* quest = game.island.tasks()->current();
            std::string name = quest ? quest->name : endOfStory();
            playOn(game, name);
            expectBalance(game);
            EXPECT_EQ(island(game), Files::read(root / name)) << "at the end of " << name;
        });
        if (end != End::Normal) broken += std::to_string(copy) + " ";
    }
    EXPECT_EQ(broken, "") << "of " << kept << " copies, --seed " << Endurance::seed;
}

}
