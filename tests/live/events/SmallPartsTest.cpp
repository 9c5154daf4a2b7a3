// Parts of events that no shipped event uses yet.
#include "core/eventbus/GameEvents.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/ui/UiRect.h"
#include "goods/products/RealCurrencyProductController.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/framework/BarrelContainer.h"
#include "live/events/framework/LevelsProgressSingleEventInGameController.h"
#include "live/events/piggybank/PiggyBankProgressPopup.h"
#include "live/spare/ClickableSceneNodeTutorialWithLevelCondition.h"
#include "live/spare/CompositeAsyncAction.h"
#include "live/spare/SinglePlayerEventBoatFix.h"
#include "live/spare/StreakEventBonus.h"
#include "live/spare/StreakEventController.h"
#include "live/spare/StreakEventPrelosePopup.h"
#include "live/spare/StreakEventStartPopup.h"
#include "lobby/ports/IEventRewards.h"
#include "presentation/popups/IInGamePopupNameProvider.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tests/live/events/StallPlay.h"
#include "tests/support/Buyer.h"

namespace game {

namespace {

struct Step : AbstractAsyncAction {
    std::string* story = nullptr;
    Steplet execute() override {
        *story += node()->name;
        co_yield Seconds{0.1};
        *story += ".";
    }
};

std::vector<Ref<SceneNode>> nodes(int count) {
    std::vector<Ref<SceneNode>> all;
    for (int i = 0; i < count; ++i) all.push_back(SceneNode::create(std::to_string(i)));
    return all;
}
std::string shown(const std::vector<Ref<SceneNode>>& nodes) {
    std::string text;
    for (auto& node : nodes) text += node->isActive() ? '1' : '0';
    return text;
}

}

TEST(SmallEventParts, actionsComeOneAfterTheOther) {
    TestGame game;
    std::string story;
    auto all = SceneNode::create("All")->add<CompositeAsyncAction>();
    for (auto name : {"a", "b", "c"}) {
        auto step = SceneNode::create(name)->add<Step>();
        step->story = &story;
        all->items.push_back(step);
    }
    destroy(all->items[1]->node());
    game.frames(2);
    all->startSteplet(all->execute());
    game.seconds(1);
    EXPECT_EQ(story, "a.c.");
}

TEST(SmallEventParts, aDecorationMayBringItsOwnButtons) {
    TestGame game;
    int played = 0;
    auto barrel = SceneNode::create("Barrel")->add<BarrelContainer>();
    EXPECT_FALSE(barrel->setup("7", {}, {}));
    barrel->hideDefaultBarrelContainer = true;
    barrel->playButton = SceneNode::create("Play")->add<Button>();
    EXPECT_TRUE(barrel->setup("7", [&] { ++played; }, {}));
    barrel->playButton->onClick.raise();
    EXPECT_EQ(played, 1);
}

// Five stages are built in, and each new best streak is told once.
TEST(SmallEventParts, aStreakOfTheFirstKindTellsOfEachNewBest) {
    StallPlay play({}, "2027-02-03 12:00");
    auto events = D::i<SinglePlayerEventManager>();
    auto streak = SceneNode::create("streak1", events->node())->add<StreakEventController>();
    events->addEvent(streak);
    streak->init();
    EXPECT_EQ(streak->maxProgress(), 5);
    events->debugActivateEvent(streak, DateTimeProvider::now() + std::chrono::days(1));
    play.windows(10);
    ASSERT_TRUE(streak->isReallyActivated());
    int told = 0;
    PopupManager::instance()->openPopupStarted.add(
        [&](const std::string& name) { told += name.find("NYEventBonus") != name.npos; });
    for (auto [kites, times] : {std::pair(2, 1), {0, 1}, {2, 1}, {3, 2}}) {
        streak->setLevelsProgress(kites);
        streak->showProgress({});
        play.windows(5);
        EXPECT_EQ(told, times) << kites;
    }
    EXPECT_EQ(streak->maxWonLevelsWithoutLose(), 3);

    auto bonus = SceneNode::create("Bonus")->add<StreakEventBonus>();
    bonus->rewards = nodes(5);
    bonus->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(streak))});
    EXPECT_EQ(shown(bonus->rewards), "00100");
    auto start = SceneNode::create("Start")->add<StreakEventStartPopup>();
    start->rewards = nodes(2);
    start->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(streak))});
    start->onStart();
    EXPECT_EQ(shown(start->rewards), "01") << "the last one stays";
    streak->tempProgress = 2;
    auto loss = SceneNode::create("Loss")->add<StreakEventPrelosePopup>();
    loss->rewards = nodes(5);
    for (auto& reward : loss->rewards) reward->setActive(false);
    loss->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(streak))});
    EXPECT_EQ(shown(loss->rewards), "01000");
}

TEST(SmallEventParts, thePigIsAlsoSoldByAnOfferWithoutAPicture) {
    StallPlay play({}, "2027-02-03 12:00");
    auto pig = play.event("piggyBank").as<PiggyBankController>();
    play.windows(10);
    pig->addProgress(640);
    int before = play.gold();
    Ref<PiggyBankProgressPopup> offer;
    PopupManager::instance()->openPopup(pig->mainPopupName, {.opened = [&](const Ref<Popup>& popup) {
                                            offer = popup.as<PiggyBankProgressPopup>();
                                            offer->isOffer = true;
                                            offer->safesView.clear();
                                            offer->objectiveInit({Value(Ref<BaseSinglePlayerEvent>(pig))});
                                        }});
    play.engine.seconds(2);
    ASSERT_TRUE(offer);
    offer->productController->tryPurchaseProduct();
    for (int i = 0; i < 3000 && !Buyer::isAsked(); ++i) play.engine.frames(1), usleep(300);
    Buyer::tap("BuyNow");
    for (int i = 0; i < 3000 && play.gold() == before; ++i) play.engine.frames(1), usleep(300);
    EXPECT_EQ(play.gold(), before + 640);
}

TEST(SmallEventParts, levelsThatCountAreCountedAndStepsWaitForThem) {
    StallPlay play({}, "2027-02-05 12:00");
    auto stall = play.stall();
    auto step = SceneNode::create("later")->add<ClickableSceneNodeTutorialWithLevelCondition>();
    step->e = stall;
    step->requiredLevelProgress = 1;
    EXPECT_FALSE(step->needToShowTutorial());
    D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
    play.engine.seconds(5);
    auto counter = SceneNode::create("Counter")->add<LevelsProgressSingleEventInGameController>();
    counter->inject(stall);
    notify(LevelLost{});
    EXPECT_EQ(stall->levelsProgress(), 0);
    notify(LevelWon{});
    EXPECT_EQ(stall->levelsProgress(), 1);
    EXPECT_FALSE(IEventRewards::instance()->isAnyDue());
    for (int i = 0; i < 30; ++i) notify(LevelWon{});
    EXPECT_EQ(stall->levelsProgress(), stall->maxProgress()) << "what comes before it is paid doesn't count";
    EXPECT_TRUE(IEventRewards::instance()->isAnyDue());

    auto boat = SceneNode::create("boat")->add<SinglePlayerEventBoatFix>();
    boat->init();
    EXPECT_EQ(D::i<SinglePlayerEventBoatFix>(), boat);

    auto names = D::i<IInGamePopupNameProvider>();
    EXPECT_EQ(names->getName(PopupProviderType::LevelTargets), "LevelTargets/levelTargetsPopup");
    EXPECT_EQ(names->getName(PopupProviderType::LevelTargets, nullptr), "ChestPopups/StayWIthUsPopup");
}

// Two events would stand at the right, and a third one finds no room.
TEST(SmallEventParts, oneSignStandsOnEachSideOfTheGoals) {
    StallPlay play({}, "2027-02-03 12:00");
    auto events = D::i<SinglePlayerEventManager>();
    auto golden = play.event<RuxaBaseSinglePlayerEvent>("luckyHours");
    play.stall()->goalsSign = golden->goalsSign;
    auto signs = [&] { // left, right
        auto level = D::i<IGameSceneLoader>()->nextLevel();
        PopupManager::instance()->openPopup(LevelTargetsPopup::blueprintName,
                                            {.opened = LevelTargetsPopup::level(level)});
        play.engine.seconds(3);
        auto panel = PopupManager::instance()->activePopup()->node()->at("Panel");
        std::string seen;
        for (auto& child : panel->children())
            if (child->name.ends_with("BesideGoals"))
                seen += child->get<UiRect>()->anchorMin().x < 0.5f ? "left " : "right ";
        PopupManager::instance()->closeActivePopup();
        play.engine.seconds(1);
        return seen;
    };
    events->debugDeactivateEvent(play.event("streak"));
    for (auto name : {"luckyHours", "collect"})
        events->debugActivateEvent(play.event(name), DateTimeProvider::now() + std::chrono::days(1));
    play.windows(14);
    EXPECT_EQ(signs().size(), std::string("left right ").size());
    events->debugActivateEvent(play.event("streak"), DateTimeProvider::now() + std::chrono::days(1));
    play.windows(8);
    EXPECT_EQ(signs().size(), std::string("left right ").size());
}

}
