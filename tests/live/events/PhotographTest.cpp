// The torn photograph: a window that brings the pieces, and an icon that calls once.
#include "app/scenes/SceneLoaderManager.h"
#include "core/log/DebugModel.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/puzzle/PuzzleEventMainPopup.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

class PhotographTest : public testing::Test {
protected:
    explicit PhotographTest(const Options& options = TestGame::withContent()) : game(options) {
        Scenes::load("Preloader");
        game.seconds(4);
        breakOffTalk();
        if (options.data.empty()) hearFirstTalk();
        DebugModel::disableHints = true;
        events = D::i<SinglePlayerEventManager>();
        event = events->getEventByName("puzzle").as<PuzzleEvent>();
        events->debugActivateEvent(event, DateTimeProvider::now() + std::chrono::hours(10));
        for (int i = 0; i < 40 && !PopupManager::instance()->activePopup(); ++i) game.seconds(0.5);
        PopupManager::instance()->closeActivePopup(); // it tells of the event
        game.seconds(1);
        gold = PlayerWallet::of("gold")->balance();
    }
    // Opens the window, and says what was there when all was at rest again: pieces, boxes, gold since the start.
    std::string look() {
        event->openMainPopup();
        for (int i = 0; i < 300; ++i) {
            game.seconds(0.1);
            popup = PopupManager::instance()->activePopup().as<PuzzleEventMainPopup>();
            if (popup && i > 10 && event->lastShownLevel() == event->levelsProgress() &&
                !event->needToReward())
                break;
        }
        game.seconds(4);
        auto isThere = [](auto& piece) { return piece->isActive(); };
        auto isOpen = [](auto& box) { return box->open->isActive(); };
        std::string seen = std::to_string(std::ranges::count_if(popup->puzzles, isThere)) + " pieces, " +
                           std::to_string(std::ranges::count_if(popup->boxes, isOpen)) + " boxes, " +
                           std::to_string(PlayerWallet::of("gold")->balance() - gold) + " gold";
        popup->onCloseButton();
        game.seconds(1);
        auto left = PopupManager::instance()->activePopup();
        EXPECT_FALSE(left) << left->node()->name;
        return seen;
    }

    TestGame game;
    Ref<SinglePlayerEventManager> events;
    Ref<PuzzleEvent> event;
    Ref<PuzzleEventMainPopup> popup;
    int gold = 0; // at the start
};

// Somebody for whom windows open by themselves.
class PhotographIconTest : public PhotographTest {
protected:
    PhotographIconTest() : PhotographTest(options()) {}
    ~PhotographIconTest() override { std::filesystem::remove_all(folder()); }
    static std::filesystem::path folder() {
        return std::filesystem::path(testing::TempDir()) / ("photograph-" + std::to_string(getpid()));
    }
    static Options options() {
        std::filesystem::remove_all(folder());
        std::filesystem::copy("tests/support/player_at_the_fountain", folder());
        Options options = TestGame::withContent();
        options.data = folder();
        return options;
    }
    bool comesItself() { // on the next visit of the island
        SceneLoaderManager::instance()->reloadScene();
        bool isSeen = false;
        for (int i = 0; i < 15; ++i) {
            game.seconds(1);
            isSeen |= bool(PopupManager::instance()->activePopup().as<PuzzleEventMainPopup>());
            PopupManager::instance()->closeActivePopup();
        }
        return isSeen;
    }
};

}

TEST_F(PhotographTest, eachLevelBringsAPieceAndSomeABoxAndTheWholeOneStaysUntilItsTimeIsOver) {
    EXPECT_EQ(look(), "0 pieces, 0 boxes, 0 gold");
    event->setLevelsProgress(3);
    EXPECT_EQ(look(), "3 pieces, 1 boxes, 30 gold");
    EXPECT_EQ(look(), "3 pieces, 1 boxes, 30 gold") << "nothing comes twice";
    event->setLevelsProgress(9);
    EXPECT_EQ(look(), "9 pieces, 3 boxes, 90 gold");
    EXPECT_TRUE(event->isActive());
    EXPECT_FALSE(event->isFinished());
    EXPECT_EQ(look(), "9 pieces, 3 boxes, 90 gold");
    event->timer()->endCountWithTimeout();
    game.seconds(6);
    EXPECT_FALSE(event->isActive());
}

// The window opens for what is still due.
TEST_F(PhotographTest, whoseTimeIsOverHasAButtonThatLeadsOn) {
    event->setLevelsProgress(3);
    event->timer()->endCountWithTimeout();
    for (int i = 0; i < 40 && !popup; ++i, game.seconds(0.5))
        popup = PopupManager::instance()->activePopup().as<PuzzleEventMainPopup>();
    ASSERT_TRUE(popup);
    EXPECT_EQ(popup->playLabel->text, Localization::get("good"));
    game.seconds(14);
    popup->playLabel->node()->parent()->get<Button>()->onClick.raise();
    game.seconds(1);
    auto next = PopupManager::instance()->activePopup();
    EXPECT_EQ(next ? next->node()->name : "none", "PhotographSummary");
}

TEST_F(PhotographIconTest, opensTheWindowOnceForWhoeverHasNotDoneSo) {
    EXPECT_FALSE(comesItself());
    int times = 0; // from the third visit on, when its turn has come
    for (int visit = 3; visit <= 5; ++visit) times += comesItself();
    EXPECT_EQ(times, 1);
}

}
