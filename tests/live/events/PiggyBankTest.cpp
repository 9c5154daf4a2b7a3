#include "core/acts/Act.h"
#include "core/eventbus/GameEvents.h"
#include "core/steplets/DateTimeProvider.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "live/Events.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/events/piggybank/PiggyBankController.h"
#include "live/events/piggybank/PiggyBankProgressPopup.h"
#include "lobby/scenarios/Visit.h"
#include "tests/goods/billing/Shop.h"
#include "tests/live/events/StallPlay.h"
#include "ui/widgets/TrackingResourceView.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

namespace {

// A player on the island with a pig that runs for three days.
struct Beach : Shop {
    explicit Beach(const std::filesystem::path& folder = {}) : Shop(folder) {
        for (int i = 0; i < 500 && !D::i<SinglePlayerEventManager>(); ++i) frames(1);
        pig = D::i<SinglePlayerEventManager>()->getEventByName("piggyBank").as<PiggyBankController>();
    }
    void begin() {
        D::i<SinglePlayerEventManager>()->debugActivateEvent(pig,
                                                             DateTimeProvider::now() + std::chrono::days(3));
        wait();
    }
    Ref<PiggyBankProgressPopup> beginToBuy(int gold) {
        begin();
        pig->addProgress(gold);
        pig->openMainPopup();
        seconds(2);
        auto window = Scenes::find<PiggyBankProgressPopup>();
        window->productController->tryPurchaseProduct();
        wait();
        return window;
    }
    Ref<PiggyBankController> pig;
};

}

TEST(PiggyBankController, whatFindsNoRoomIsLostAndTold) {
    Beach game;
    game.begin();
    std::vector<std::string> told;
    subscribe<PiggyBankLevelComplete>({game.pig, [&](const PiggyBankLevelComplete& event) {
                                           told.push_back(Text::toText(event.progress) + " " +
                                                          Text::toText(event.coinsAdded) + " " +
                                                          Text::toText(event.coinsLose));
                                       }});
    game.pig->addProgress(950);
    game.pig->addProgress(65);
    EXPECT_EQ(game.pig->currentProgress(), 1000);
    EXPECT_EQ(told, (std::vector<std::string>{"0 950 0", "950 65 15"}));
}

TEST(PiggyBankController, whoBuysGetsWhatHeSawAlsoWhenTimeRunsOutMeanwhile) {
    Beach game;
    game.beginToBuy(640);
    ASSERT_TRUE(Buyer::isAsked());
    game.pig->timer()->timeOutEvent().raise(game.pig->timer().get());
    game.wait();
    EXPECT_EQ(game.gained(), 0);
    Buyer::tap("BuyNow");
    game.wait();
    game.seconds(8);
    EXPECT_EQ(game.gained(), 640);
    EXPECT_EQ(game.pig->currentProgress(), 0);
    EXPECT_FALSE(game.pig->isActive());
    EXPECT_FALSE(game.pig->isReadyToActivate()) << "it rests for three days";
}

TEST(PiggyBankController, whoClosesItsWindowAtOnceHasTheGoldCountedAllTheSame) {
    Beach game;
    auto window = game.beginToBuy(640);
    ASSERT_TRUE(Buyer::isAsked());
    Buyer::tap("BuyNow");
    while (!window->productController->isPurchasingCompleted()) game.frames(1);
    window->onCloseButton();
    game.seconds(3);
    EXPECT_FALSE(window);
    for (auto& counter : Scenes::findAll<TrackingResourceView>())
        EXPECT_FALSE(counter->isFrozen()) << counter->resourceName;
}

// Who has opened one is offered larger ones.
TEST(PiggyBankController, theSecondPigHoldsTwiceAsMuch) {
    StallPlay play({}, "2027-02-03 12:00");
    auto pig = play.event("piggyBank").as<PiggyBankController>();
    for (auto& [product, gold, tooLittle] : std::vector<std::tuple<std::string, int, int>>{
             {"piggy_bank", 500, 499}, {"piggy_bank_is_purchaiser", 1700, 999}}) {
        SCOPED_TRACE(product);
        ASSERT_TRUE(pig->isActive());
        play.windows(10);
        EXPECT_EQ(pig->product(), product);
        int before = play.gold();
        pig->addProgress(tooLittle);
        EXPECT_FALSE(pig->canBeOpened());
        pig->addProgress(gold - tooLittle);
        EXPECT_TRUE(pig->canBeOpened());
        pig->openMainPopup();
        play.engine.seconds(2);
        auto window = Scenes::find<PiggyBankProgressPopup>();
        ASSERT_TRUE(window);
        window->productController->tryPurchaseProduct();
        for (int i = 0; i < 3000 && !Buyer::isAsked(); ++i) play.engine.frames(1), usleep(300);
        Buyer::tap("BuyNow");
        for (int i = 0; i < 3000 && play.gold() == before; ++i) play.engine.frames(1), usleep(300);
        EXPECT_EQ(play.gold() - before, gold);
        play.windows(10);
        EXPECT_FALSE(pig->isActive());
        DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::days(4));
        play.visit();
    }
    EXPECT_EQ(pig->multiplier(), 2);
}

// After the first won level, once it can be opened, and once it is full.
TEST(PiggyBankController, itsWindowComesByItselfWhenThereIsNews) {
    StallPlay play({}, "2027-02-03 12:00");
    auto pig = play.event("piggyBank").as<PiggyBankController>();
    ASSERT_TRUE(pig->isActive());
    play.windows(12);
    for (auto& [gold, comes] : std::vector<std::pair<int, bool>>{
             {0, false}, {70, true}, {70, false}, {400, true}, {70, false}, {500, true}, {0, false}}) {
        SCOPED_TRACE(pig->currentProgress() + gold);
        if (gold) pig->addProgress(gold);
        Visit::instance()->begin(); // another visit
        int calls = 0;
        pig->showProgress([&] { ++calls; });
        EXPECT_EQ(calls, 1);
        auto windows = play.windows(7);
        EXPECT_EQ(std::ranges::count(windows, "PiggyBankProgressNew"), comes)
            << testing::PrintToString(windows);
    }
}

// The Captain takes his gold back.
TEST(PiggyBankController, itsEndIsNoNewsForWhoHasJustLost) {
    StallPlay play({}, "2027-02-03 12:00");
    play.windows(12);
    play.event("piggyBank").as<PiggyBankController>()->addProgress(70);
    DateTimeProvider::setNow(at("2027-02-06 12:01"));
    LobbyToInGamePasser::instance()->onNext(LevelLost::eventName, nullptr);
    for (bool comes : {false, true}) {
        Visit::instance()->begin();
        SceneLoaderManager::instance()->loadScene("Lobby");
        auto windows = play.windows(15);
        EXPECT_EQ(std::ranges::count(windows, "PiggyBankOver"), comes) << testing::PrintToString(windows);
        LobbyToInGamePasser::instance()->reset();
    }
}

TEST(PiggyBankController, whileItsWindowComesItsBarShowsWhatThePlayerSawLast) {
    Beach game;
    game.begin();
    game.pig->addProgress(250);
    for (float seen : {0.f, 250.f}) {
        game.pig->openMainPopup();
        for (int i = 0; i < 300 && !Scenes::find<PiggyBankProgressPopup>(); ++i) game.frames(1);
        auto window = Scenes::find<PiggyBankProgressPopup>();
        ASSERT_TRUE(window);
        EXPECT_FLOAT_EQ(window->pbController->currentValue() * 1000, seen);
        EXPECT_FLOAT_EQ(window->pbController->slider->value() * 1000, seen);
        game.seconds(2);
        window->closePopup();
        game.seconds(2);
    }
}

// The store may answer days later, when there is another pig.
TEST(PiggyBankController, aLatePurchaseEmptiesOnlyThePigThatWasBought) {
    Beach game;
    game.begin();
    game.pig->addProgress(640);
    Claim claim{.together = game.pig->opening(), .mayWait = false};
    game.pig->deactivate();
    game.begin();
    game.pig->addProgress(77);
    Claims::pay(ProductModel(), claim);
    EXPECT_EQ(game.pig->currentProgress(), 77);
}

TEST(PiggyBankController, whatComesWhileTheStoreThinksIsInTheNextPig) {
    Beach game;
    game.begin();
    game.pig->addProgress(640);
    Claim claim{.together = game.pig->opening(), .mayWait = false};
    game.pig->addProgress(85);
    Claims::pay(ProductModel(), claim);
    game.pig->addProgress(65); // before the island knows of it
    EXPECT_EQ(game.pig->currentProgress(), 150);
    game.pig->onSceneChanged();
    for (int i = 0; i < 50 && game.pig->isActive(); ++i) {
        PopupManager::instance()->closeActivePopup();
        game.seconds(0.5);
    }
    ASSERT_FALSE(game.pig->isActive());
    for (int left : {150, 0}) { // the next one isn't bought
        game.begin();
        EXPECT_EQ(game.pig->currentProgress(), left);
        game.pig->deactivate();
    }
}

TEST(PiggyBankController, restartsDontLengthenItsTime) {
    const std::filesystem::path folder = testing::TempDir() + "pig-" + std::to_string(getpid());
    DateTime end;
    for (int start = 0; start < 4; ++start) {
        Beach game(folder);
        if (!start) {
            Act::of({"won", "18"})->begin();
            game.wait();
            game.begin();
            game.pig->addProgress(77);
            end = game.pig->endDateTime();
            game.seconds(2);
        }
        game.wait();
        ASSERT_TRUE(game.pig->isActive()) << start;
        EXPECT_LE(std::abs((game.pig->endDateTime() - end).count()), 1000) << start;
        EXPECT_EQ(game.pig->currentProgress(), 77);
        DateTimeProvider::setNow(DateTimeProvider::now() + std::chrono::hours(12));
        game.seconds(3);
        game.wait();
    }
    std::filesystem::remove_all(folder);
}

}
