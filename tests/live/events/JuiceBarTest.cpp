// The juice bar in the whole game.
#include "live/events/bar/JuiceBar.h"
#include "app/GameSceneLoader.h"
#include "core/acts/Act.h"
#include "core/eventbus/GameEvents.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "live/Events.h"
#include "live/events/bar/JuiceBarInGameController.h"
#include "live/events/collect/CollectSinglePlayerEventMainPopup.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tests/support/QuietShop.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/TrackingResourceView.h"

namespace game {

namespace {

class JuiceBarTest : public testing::Test {
protected:
    JuiceBarTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        for (int i = 0; i < 240; ++i) hearFirstTalk(), game.frames(1);
        Act::of({"won", "45"})->begin(); // of the other events none begins in this visit
        leaveParcelsAlone();
        leaveOffersAlone();
        game.seconds(1);
        bar = D::i<SinglePlayerEventManager>()->getEventByName("juiceBar").as<JuiceBar>();
    }
    void begin(double hours = 24) {
        D::i<SinglePlayerEventManager>()->debugActivateEvent(
            bar, DateTimeProvider::now() + std::chrono::seconds(int(hours * 3600)));
    }
    // Waits for the next talk about the bar, ends it and gives its name. The story has talks of its own.
    std::string hearTalk() {
        std::string title;
        for (int i = 0; i < 60 && !title.starts_with("juicebar"); ++i) {
            game.seconds(0.5);
            if (!DialogueManager::isConversationActive()) continue;
            title = DialogueManager::instance()->lastConversationStarted();
            DialogueManager::stopConversation();
        }
        game.seconds(1.5);
        return title;
    }
    static Ref<Popup> window() { return PopupManager::instance()->activePopup(); }
    static std::string windowName() { return window() ? window()->node()->name : ""; }
    void tap(const char* path) {
        Input::simulate().tap(window()->node()->at(path));
        game.seconds(0.5);
    }
    int collected(const char* view) const {
        return std::ranges::find(bar->collectedData(), view, &CollectedElementInfo::view)->collected;
    }
    static int gold() { return PlayerWallet::of("gold")->value(); }

    TestGame game;
    Ref<JuiceBar> bar;
};

}

TEST_F(JuiceBarTest, inTheFirstRunTheFirstGuestIsServedAtOnce) {
    begin();
    EXPECT_EQ(hearTalk(), "juicebar_start");
    ASSERT_EQ(windowName(), "JuiceBar");
    EXPECT_TRUE(bar->orderCanBeCompletedBasically(0));
    EXPECT_GE(collected("blueBlock"), 40);
    tap("Panel/Lessons/ThePress");
    int before = gold();
    tap("Panel/Lessons/FirstOrder/Press");
    game.seconds(6);
    EXPECT_EQ(bar->levelsProgress(), 1);
    EXPECT_EQ(gold(), before + 7);
    EXPECT_LT(collected("redBlock"), 40);
    EXPECT_TRUE(window()->node()->at("Panel/Lessons/WhatNext")->isActive());
    tap("Panel/Lessons/WhatNext");
    EXPECT_FALSE(window()->node()->at("Panel/Lessons/WhatNext")->isActive());
    EXPECT_TRUE(window()->node()->at("Panel/Press")) << "it's back in its place";
}

TEST_F(JuiceBarTest, laterRunsHaveNoLessonAndStatisticsHearOfEachLevel) {
    bar->setTutorialShowedValue(JuiceBar::firstStart, true);
    begin();
    EXPECT_TRUE(bar->activeOrders().empty());
    EXPECT_EQ(collected("redBlock"), 0);
    EXPECT_EQ(hearTalk(), "juicebar_next_start");
    EXPECT_EQ(windowName(), "JuiceBar");

    auto hook = SceneNode::create("Hook")->add<JuiceBarInGameController>();
    hook->inject(bar);
    std::vector<JuiceBarInGameFinished> told;
    subscribe<JuiceBarInGameFinished>([&](const JuiceBarInGameFinished& event) { told.push_back(event); });
    bar->temporaryCollectedData = {{"redBlock", 35}};
    notify(BoostUsed{.boostName = "boostHammer"});
    notify(BoostUsed{.boostName = "horn", .isAutoActivatedBoost = true});
    notify(InGameResourceRestored{"moves"});
    notify(LevelLost());
    ASSERT_EQ(told.size(), 1u);
    EXPECT_EQ(told[0].amountUsedBoosters, 1);
    EXPECT_EQ(told[0].amountBuyedMoves, 1);
    EXPECT_EQ(told[0].inGameResult, "lose");
    EXPECT_EQ(told[0].collectedData, R"({"redBlock":"35"})");
}

TEST_F(JuiceBarTest, otherWindowsThatCoverItHoldUpNoGuestAndNoGold) {
    GameSceneLoader::hasNoLessons = true;
    Lock lessons([] { GameSceneLoader::hasNoLessons = false; });
    bar->setTutorialShowedValue(JuiceBar::firstStart, true);
    begin();
    hearTalk();
    auto popups = PopupManager::instance();
    popups->closeActivePopup();
    game.seconds(1);
    bar->debugSetProgress(1000);
    bar->openMainPopup();
    game.seconds(1);
    auto window = this->window().as<CollectSinglePlayerEventMainPopup>();
    ASSERT_TRUE(window);
    auto inside = [&] { return window->gold->parent()->children().size(); };
    size_t things = inside();
    tap("Panel/Press");
    std::function<bool()> moments[] = {[&] { return bar->levelsProgress() == 1; }, // he is leaving
                                       [&] { return inside() > things; }};         // his gold is shown
    for (auto& isNow : moments) {
        for (int i = 0; i < 600 && !isNow(); ++i) game.frames(1);
        popups->openPopup("fm_GetLifesPopup");
        game.seconds(1.5);
        popups->closeActivePopup();
    }
    game.seconds(12);
    EXPECT_GE(bar->levelsProgress(), 3);
    EXPECT_FALSE(window->isBusy());
    EXPECT_EQ(inside(), things);

    bar->debugSetProgress(1000);
    tap("Panel/Press");
    for (int i = 0; i < 600 && inside() == things; ++i) game.frames(1);
    EXPECT_GT(inside(), things);
    popups->openPopup("fm_GetLifesPopup");
    game.seconds(1.5);
    bar->timer()->endCountWithTimeout();
    game.seconds(1);
    EXPECT_FALSE(window);
    for (auto& counter : Scenes::findAll<TrackingResourceView>())
        EXPECT_FALSE(counter->isFrozen()) << counter->resourceName;
}

TEST_F(JuiceBarTest, theIslandersSayHowItEnded) {
    for (bool isWon : {false, true}) {
        begin(0.01);
        hearTalk();
        PopupManager::instance()->closeActivePopup();
        game.seconds(1);
        if (isWon)
            for (int i = 0; i < 100 && bar->levelsProgress() < 10; ++i) {
                bar->debugSetProgress(1000);
                while (bar->activateNewOrder() >= 0) {
                }
                for (auto view : {"redBlock", "greenBlock", "blueBlock"})
                    bar->convertCollectedTargets(view, bar->missing(view));
                bar->completeOrder(0);
            }
        game.seconds(36);
        for (int i = 0; i < 20 && !DialogueManager::isConversationActive(); ++i) {
            PopupManager::instance()->closeActivePopup(); // what was won
            game.seconds(1);
        }
        EXPECT_EQ(hearTalk(), isWon ? "juicebar_end_success" : "juicebar_end_fail");
        PopupManager::instance()->closeActivePopup(); // the summary
        game.seconds(2);
        EXPECT_FALSE(bar->isActive());
    }
}

TEST_F(JuiceBarTest, whoHasNeverHeardOfItHearsNothingOfItsEnd) {
    PopupManager::instance()->openPopup("fm_GetLifesPopup");
    game.seconds(1.5);
    begin(0.001);
    game.seconds(5);
    PopupManager::instance()->closeActivePopup();
    EXPECT_FALSE(hearTalk().starts_with("juicebar"));
    EXPECT_FALSE(bar->isActive());
}

}
