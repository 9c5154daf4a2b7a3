// A player who touches anything, as a child would that has got hold of the phone, in many moments of the story: after each
// task, at each choice of a look, and in the lesson about looks. Whoever plays on from there gets on, and to the story's end.
//
//   build/test_tools_life --gtest_filter='ChanceTouches*' --moments 100 [--seed 7]
#include "app/GameSceneLoader.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/QuestLog.h"
#include "engine/base/Text.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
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
#include "ui/popups/IPopupManager.h"

namespace game {

class ChanceTouchesTest : public testing::Test {
protected:
    static constexpr int touches = 500;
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

    static void touch(Random& chance) {
        auto& hand = Input::simulate();
        Vec2 size = Screen::size(), place{chance.range(0.f, size.x), chance.range(0.f, size.y)};
        auto buttons = Scenes::findAll<Button>();
        std::erase_if(buttons, [](auto& button) { return !button->isUsable(); });
        int act = chance.range(0, 10);
        if (act < 5 && !buttons.empty())
            hand.tap(buttons[size_t(chance.range(0, int(buttons.size())))]->node());
        else if (act < 8)
            hand.tap(place);
        else if (act == 8)
            hand.press(place);
        else
            hand.release();
    }

    static void touchAnything(Game& game, Random& chance) {
        for (int i = 0; i < touches; ++i) {
            bool isInLevel = bool(S::di<FMInGameCycleController>());
            isInLevel ? D::i<IGameSceneLoader>()->loadLobby() : touch(chance);
            game.engine.seconds(chance.range(0.0, 0.4));
        }
        Input::simulate().release();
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
                   Random chance(Endurance::seed + uint64_t(i));
                   Game game(root / "moments" / all[size_t(i)]);
                   touchAnything(game, chance);
                   playOn(game, i == 0 ? wholeStory : 1);
               });
    });
    for (size_t i = 0; i < all.size(); ++i)
        EXPECT_TRUE(ends[i].value_or(false)) << all[i] << ", --seed " << Endurance::seed;
}

}
