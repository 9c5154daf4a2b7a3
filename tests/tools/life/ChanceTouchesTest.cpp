// A player who touches anything, as a child would that has got hold of the phone, in many moments of the story: after each
// task, at each choice of a look, and in the lesson about looks. Whoever plays on from there gets on, and to the story's end.
//
//   build/test_tools_life --gtest_filter='ChanceTouches*' --moments 100 [--seed 7]
#include "app/GameSceneLoader.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/QuestLog.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "lobby/select/ImageSelectUI.h"
#include "lobby/select/SelectUIChangeTutorial.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"
#include "tools/runs/BotPlayer.h"
#include "tools/runs/Processes.h"
#include "tools/runs/StoryBot.h"
#include "tools/runs/chance/ChanceHand.h"

namespace game {

class ChanceTouchesTest : public testing::Test {
protected:
    static constexpr int touching = 6000;   // frames
    static constexpr int wholeStory = 1000; // tasks, more than there are

    ~ChanceTouchesTest() override { std::filesystem::remove_all(root); }

    // So that no levels are needed for the tasks.
    struct Game : PlayedGame {
        explicit Game(const std::filesystem::path& folder) : PlayedGame(folder) {
            BotPlayer::playEachLevel();
            PlayerWallet::add(PlayerWallet::starResource, 100);
        }
    };

    static int tasksOver() {
        int count = 0;
        for (auto& quest : StoryQuests::instance()->quests)
            count += QuestLog::getQuestState(quest.name) == QuestState::Abandoned;
        return count;
    }

    static std::string presentMoment() {
        auto tasks = S::di<StoryTasks>();
        if (!tasks) return "";
        std::string task = tasks->current() ? tasks->current()->name : "the last one";
        if (S::di<ImageSelectUI>()->isActive()) return "choice of " + task;
        if (S::di<SelectUIChangeTutorial>()->isWaiting()) return "lesson before " + task;
        return tasksOver() ? "start of " + task : "";
    }

    // A copy of the player's folder in each moment, named like it.
    void keepMoments() {
        Game game(root / "player");
        StoryBot bot(Endurance::seed);
        std::set<std::string> kept;
        while (int(kept.size()) < Endurance::moments && !bot.isOver()) {
            bot.play();
            game.engine.frames(1);
            std::string moment = presentMoment();
            if (moment.empty() || !kept.insert(moment).second) continue;
            game.isSaved();
            PlayedGame::copy(root / "player", root / "moments" / moment);
        }
        EXPECT_TRUE(!bot.isOver() || bot.report());
    }

    std::vector<std::string> moments() const {
        std::vector<std::string> names;
        for (auto& folder : std::filesystem::directory_iterator(root / "moments"))
            names.push_back(folder.path().filename());
        std::ranges::sort(names);
        return names;
    }

    static void touchAnything(Game& game, uint64_t seed) {
        ChanceHand hand(seed);
        for (int i = 0; i < touching && !Engine::isQuitting(); ++i) {
            if (S::di<FMInGameCycleController>()) D::i<IGameSceneLoader>()->loadLobby();
            hand.play();
            game.engine.frames(1);
        }
        if (!Engine::isQuitting()) hand.letGo();
    }

    // Until so many more tasks are over, or the story.
    static void playOn(Game& game, int tasks) {
        StoryBot bot(Endurance::seed);
        for (int last = tasksOver() + tasks; tasksOver() < last && !bot.isOver();) {
            bot.play();
            game.engine.frames(1);
        }
        EXPECT_TRUE(!bot.isOver() || bot.report());
    }

    const std::filesystem::path root = testing::TempDir() + "touches-" + std::to_string(getpid());
};

TEST_F(ChanceTouchesTest, leaveAWayOnInEachMomentOfTheStory) {
    ASSERT_EQ(runInProcess([&] { keepMoments(); }), End::Normal);
    auto all = moments();
    auto ends = Processes::run<bool>(int(all.size()), [&](int i) {
        return End::Normal == runInProcess([&] {
                   SCOPED_TRACE(all[size_t(i)]);
                   std::optional<Game> game(root / "moments" / all[size_t(i)]);
                   touchAnything(*game, Endurance::seed + uint64_t(i));
                   if (Engine::isQuitting()) { // who says so, leaves the game
                       game.reset();
                       game.emplace(root / "moments" / all[size_t(i)]);
                   }
                   playOn(*game, i == 0 ? wholeStory : 1);
               });
    });
    for (size_t i = 0; i < all.size(); ++i)
        EXPECT_TRUE(ends[i].value_or(false)) << all[i] << ", --seed " << Endurance::seed;
}

}
