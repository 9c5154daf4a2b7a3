// The signs around the island, in the game as it ships.
#include "data/entities/Player.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/UiRect.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/InAppCurrencyProductController.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "lobby/panels/AnimatedReward.h"
#include "lobby/panels/BigPlayButton.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/panels/LobbySettingsPanel.h"
#include "lobby/panels/LobbyTopPanelController.h"
#include "lobby/scenarios/Visit.h"
#include "lobby/spare/AmuletAnnoncer.h"
#include "lobby/spare/LobbyIconsSwitcher.h"
#include "lobby/spare/ProductProvider.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/PopupManager.h"
#include "ui/widgets/ScrollSettingsPanel.h"

namespace game {

// Starts each test on the island with three levels won, so the fourth is next. The helpers read
// the signs as a player sees them: the text of a label, or whether a sign is hidden, apart from
// the balance behind it.
class SignsTest : public IslandTest {
protected:
    void SetUp() override {
        IslandTest::SetUp();
        win(3);
        game->seconds(2);
    }
    void win(int levels) {
        auto manager = RuxaLevelManager::instance();
        // The last available level is asked for anew in each round, because completing it makes
        // the following one available. Starting at level 4, win(9) therefore leads to level 13.
        for (int i = 0; i < levels; ++i)
            Player::data()->applyUDModifications(LvlUserData::createLvlStateModification(
                manager->getLastAvailableLevel()->id, LvlUserData::LVL_STATE_COMPLETED));
        game->frames(2);
        // The button is told to read the level again, so that its label and model match the new
        // progress.
        button()->updateLevel();
    }
    static Ref<LobbyTopPanelController> panel() { return D::i<LobbyTopPanelController>(); }
    static Ref<BigPlayButton> button() { return S::di<BigPlayButton>(); }
    static std::string shownGold() { return panel()->viewOf("gold")->resourceValueLabel->textCounter->text; }
    // Looks a sign up by its tutorial name, which can differ from the resource name: the sign is
    // "lives" while the resource is "life".
    static bool isSeen(const std::string& sign) { return !panel()->getTutorialObject(sign)->isHidden(); }
    static void earn(int gold) { D::i<BaseResourcesController>()->increaseResourceValue("gold", gold); }
};

TEST_F(SignsTest, aFingerBetweenTheIconsLeavesTheIslandWhereItIs) {
    auto icons = S::di<LobbyIconContainerManager>();
    auto wheel = SceneNode::create("Wheel")->add<BaseLobbyIcon>();
    wheel->panel = LobbyIconSide::Left;
    for (auto* name : {"1", "2"}) ASSERT_TRUE(icons->addIcon(name, wheel));
    game->seconds(1);
    Vec2 first = InputScript::locate(*icons->getIcon("1")->node());
    // The middle of the two icons hits neither of them, but lies within their column. A drag from
    // there must not reach the camera behind it.
    Vec2 between = (first + InputScript::locate(*icons->getIcon("2")->node())) / 2;
    Vec3 before = Camera::main()->node()->position();
    auto& hand = Input::simulate();
    hand.press(between);
    // Frames pass between press, drag and release so that each is handled as a step of its own
    // rather than all at once.
    game->frames(2);
    hand.drag(between + Vec2{0, 150});
    game->frames(2);
    hand.release();
    game->seconds(1);
    EXPECT_LT((Camera::main()->node()->position() - before).length(), 0.01f);
}

TEST_F(SignsTest, frozenGoldShowsTheOldAmountUntilTheCoinsLand) {
    std::string before = shownGold();
    panel()->freezeResource("gold");
    earn(500);
    game->seconds(1);
    EXPECT_EQ(shownGold(), before);
    // The names given here are the ones that stay frozen. Gold still is, which is why the later
    // call for it gives a duration and not 0.
    panel()->unfreezeExept({"gold"});
    EXPECT_DOUBLE_EQ(panel()->unfreezeResource("stars"), 0) << "nobody shows such a thing";
    // The result is how long the label takes to reach the new amount. A second call gives 0, as
    // the first one has already lifted the freeze.
    EXPECT_DOUBLE_EQ(panel()->unfreezeResource("gold"), 0.8);
    game->seconds(1);
    EXPECT_EQ(shownGold(), std::to_string(gold()));
    EXPECT_DOUBLE_EQ(panel()->unfreezeResource("gold"), 0) << "it wasn't frozen";
}

TEST_F(SignsTest, picturesOfASignFlyToAThing) {
    int landed = 0;
    Action<> onLanded = [&] { ++landed; };
    panel()->flyResource("gold", button()->node(), onLanded);
    // The icon has no description of a flight yet, so the callback comes within the call. Whoever
    // waits for it goes on even when nothing can fly.
    EXPECT_EQ(landed, 1) << "there is nothing to fly";
    auto reward = panel()->getTutorialObject("gold")->node()->add<AnimatedReward>();
    auto icon = panel()->viewOf("gold")->icon;
    auto coins = icon->add<FlyingRewardDescriptionComponent>();
    coins->presetName = "price";
    // Two pictures fly but report once: at 0.7 seconds the count is still 1 from the first call,
    // and by 1 second the last picture has raised it to 2.
    coins->amount = 2;
    panel()->flyResource("gold", button()->node(), onLanded);
    game->seconds(0.7);
    EXPECT_EQ(landed, 1);
    game->seconds(0.3);
    EXPECT_EQ(landed, 2) << "once, with the last one";
    EXPECT_TRUE(icon->isActiveInTree()) << "it stays on its sign";
}

TEST_F(SignsTest, comeForWhatFliesToThemWhileTheScreenIsLocked) {
    // All signs are hidden first, so that a visible gold sign can only come from the flight that
    // needs it.
    panel()->hide(true);
    game->seconds(1);
    ASSERT_FALSE(isSeen("gold"));
    auto coins = SceneNode::create("Coins", PopupManager::instance()->popupParent())
                     ->add<FlyingRewardDescriptionComponent>();
    coins->destinationName = "gold";
    auto flight = FlyingRewardAnimation::create({coins}, true);
    flight->play();
    game->seconds(0.6);
    EXPECT_TRUE(isSeen("gold"));
    EXPECT_FALSE(isSeen("lives"));
    EXPECT_TRUE(PopupManager::instance()->isPopupActive(FlyingRewardAnimation::fakePopupPath));
    game->seconds(0.5);
    EXPECT_FALSE(flight->isActive());
    EXPECT_FALSE(PopupManager::instance()->isPopupOpenedOrOpening());
}

TEST_F(SignsTest, endlessLivesShowHowLongTheyLast) {
    auto lives = panel()->viewOf("life");
    EXPECT_EQ(lives->timeLabel->text, Localization::get("max"));
    auto life = D::i<BaseResourcesController>()->getResourceUserData("life");
    D::i<BaseResourcesController>()->applyModifications(life->createModificationByValue(-1));
    game->seconds(2);
    // One life below the maximum starts a countdown from 30 minutes. After two seconds its text
    // begins with 29, and the seconds are left out of the comparison.
    EXPECT_EQ(lives->timeLabel->text.substr(0, 3), "29:");
    // 90005 seconds are one day of 86400 and one hour of 3600, with 5 to spare. The spare seconds
    // keep the label at "1d 1h" although two frames pass before it is read.
    D::i<BaseResourcesController>()->applyModifications(life->createModificationInfiniteFor(90005));
    game->frames(2);
    EXPECT_EQ(lives->timeLabel->text, "1d 1h");
    EXPECT_TRUE(lives->infiniteSprite->isActive());
    EXPECT_FALSE(lives->resourceValueLabel->node()->isActive());
}

TEST_F(SignsTest, makeRoomForAPopupButNotThoseThatItUses) {
    auto popups = PopupManager::instance();
    popups->openPopup("GetLifes/fm_GetLifesPopup");
    game->seconds(1);
    EXPECT_TRUE(isSeen("gold"));
    // The lives popup keeps the gold sign on screen, while signs it has no use for leave until it
    // closes.
    EXPECT_FALSE(isSeen("stars") || isSeen("play"));
    popups->closeActivePopup();
    game->seconds(1);
    EXPECT_TRUE(isSeen("gold") && isSeen("stars") && isSeen("play"));
    // A popup that fails to open must not leave the signs hidden, as no closing would bring them
    // back.
    popups->openPopup("there is no such popup");
    game->seconds(1);
    EXPECT_TRUE(isSeen("play"));
}

TEST_F(SignsTest, takeNoTapsFromTheMomentTheyLeaveAndLetTimeGoOn) {
    auto settings = S::di<LobbySettingsPanel>()->node()->get<ScrollSettingsPanel>();
    // Taps where the gear is and tells whether the settings are open afterwards. It toggles
    // nothing by itself, so a false result means that the tap had no effect or closed the panel.
    auto tapGear = [&] {
        Input::simulate().tap(settings->node()->at("Gear"));
        game->frames(3);
        return settings->panel->isActive();
    };
    ASSERT_TRUE(tapGear());
    EXPECT_EQ(Time::scale(), 0);
    // The signs stay away as long as this lock is held. Taking it while the settings are open must
    // also undo their pause, because the gear that would end it is leaving.
    Lock away = panel()->keepAway();
    EXPECT_EQ(Time::scale(), 1);
    game->seconds(1);
    EXPECT_FALSE(isSeen("settings"));
    away.release();
    game->seconds(1);

    // The signs have only begun to leave when the gear is tapped. Were that tap taken, time would
    // stop behind a panel on its way out.
    away = panel()->keepAway();
    EXPECT_FALSE(tapGear()) << "on its way out";
    EXPECT_EQ(Time::scale(), 1);
}

TEST_F(SignsTest, keepAwayFromTheEdgesOfEveryWindow) {
    for (Vec2 window : {Vec2(1024, 768), {1280, 720}, {1600, 720}}) {
        Screen::resize(window, Rect({}, window), 96);
        game->seconds(0.6); // with the largest breath of the button
        auto screen = panel()->node()->get<UiRect>()->rect();
        int seen = 0;
        for (auto& image : panel()->node()->allInChildren<Image>()) {
            auto rect = image->rect();
            // Both corners go through world space into the panel's own space, so that pictures
            // with different parents and scales are measured in the units of the screen's
            // rectangle.
            Vec2 low = panel()->node()->toLocal(image->node()->toWorld(Vec3(rect.min()))).xy();
            Vec2 high = panel()->node()->toLocal(image->node()->toWorld(Vec3(rect.max()))).xy();
            // The smallest of the four distances to the edges counts. It turns negative when a
            // picture reaches past an edge, so sticking out fails the same check as standing too
            // close.
            float room = std::min({low.x - screen.min().x, low.y - screen.min().y, screen.max().x - high.x,
                                   screen.max().y - high.y});
            // Pictures named Icon may come 9 nearer than the others, so they need 19 - 9 = 10
            // units of room.
            constexpr float least = 19, margin = 9; // of the pictures
            EXPECT_GE(room, image->node()->name == "Icon" ? least - margin : least)
                << image->node()->parent()->name << "/" << image->node()->name;
            ++seen;
        }
        // Without this the test would pass on a panel that has no pictures at all.
        EXPECT_GT(seen, 10);
    }
}

TEST_F(SignsTest, aTapOnPlayOpensTheGoalsOnce) {
    auto popups = PopupManager::instance();
    EXPECT_EQ(button()->levelLabel->text, "Play 4");
    // Three requests arrive before any time passes. The popup isn't open yet, so the button itself
    // has to remember that it has asked for one.
    button()->click();
    button()->click();
    button()->hardClick();
    game->seconds(1);
    ASSERT_TRUE(popups->isPopupActive(LevelTargetsPopup::blueprintName));
    EXPECT_EQ(popups->popupCount(), 1);
    popups->openPopup("GetLifes/fm_GetLifesPopup");
    game->seconds(1);
    button()->click(); // not while a popup is open
    game->seconds(1);
    EXPECT_FALSE(popups->isPopupActive(LevelTargetsPopup::blueprintName));
    // Unlike click, hardClick isn't stopped by an open popup: the goals open above the lives
    // popup.
    button()->hardClick();
    game->seconds(1);
    EXPECT_TRUE(popups->isPopupActive(LevelTargetsPopup::blueprintName)) << "it comes to the top";
}

TEST_F(SignsTest, whoKeepsLosingIsOfferedAnAmuletBeforeTheGoals) {
    struct Loser : ILevelsProfile {
        // These answers describe somebody who fits the offer: many levels available, three lost
        // attempts at a level and no purchase. Whatever number of attempts is asked about,
        // recentLosses says that all were lost.
        int levelsFocusGroup() const override { return 0; }
        int levelsAvailable() const override { return 90; }
        int lostAttempts(const std::string&, const std::string&) const override { return 3; }
        int recentLosses(int attempts) const override { return attempts; }
        std::optional<DateTime> lastPurchase() const override { return {}; }
    };
    ComponentProvider::registerComponent<ILevelsProfile>(std::make_shared<Loser>());
    Visit::instance()->allow(0); // no other offer comes in between
    auto popups = PopupManager::instance();
    for (bool isOffered : {false, true, false}) { // at the 25th level, at the 26th, and there again
        // The first round starts at level 4 and wins 21, which leads to the 25th. The second wins
        // one more for the 26th. The third wins nothing, since the level is no longer 4, and so
        // presses play at the 26th again, where the offer has been made.
        if (isOffered || button()->lvlModel()->name() == "4") win(isOffered ? 1 : 21);
        for (auto* gift : {"amuletMoves", "horn", "amuletBomb"}) // who has some isn't offered any
            PlayerWallet::pay(gift, PlayerWallet::of(gift)->balance());
        button()->click();
        game->seconds(1.5);
        bool isGoals = popups->isPopupActive(LevelTargetsPopup::blueprintName);
        // Exactly one of the two comes first: the goals directly, or the offer in their place.
        EXPECT_EQ(isGoals, !isOffered) << button()->lvlModel()->name();
        popups->closeActivePopup();
        game->seconds(1.5);
        // The rest applies to the round with the offer. Closing the offer has to lead on to the
        // goals, otherwise the tap on play would be lost.
        if (!isOffered) continue;
        EXPECT_TRUE(popups->isPopupActive(LevelTargetsPopup::blueprintName)) << "the goals come after it";
        popups->closeActivePopup();
        game->seconds(1);
    }
}

TEST_F(SignsTest, playStillAnswersAfterAPopupThatCouldNotOpen) {
    // The failed opening must clear the button's note that a popup is on its way, or the second
    // click would be ignored like a double tap.
    button()->levelTargetsPopup = "there is no such popup";
    button()->click();
    game->seconds(1);
    button()->levelTargetsPopup = LevelTargetsPopup::blueprintName;
    button()->click();
    game->seconds(1);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive(LevelTargetsPopup::blueprintName));
}

TEST_F(SignsTest, aNewAmuletIsShownOnce) {
    auto announcer = SceneNode::create("New")->add<AmuletAnnoncer>();
    // The resource and its popup stand at the same place in two lists, here the first. Any popup
    // that can open will do for the test.
    announcer->resourceNames = {"amuletMoves"};
    announcer->amuletAnnoncePopups = {"NoInternetPopup"};
    EXPECT_FALSE(announcer->checkCondition());
    win(9); // the 13th level is next
    ASSERT_TRUE(announcer->checkCondition());
    announcer->execute();
    game->seconds(1);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("NoInternetPopup"));
    // Showing it is remembered, so the condition no longer holds although the level is the same.
    EXPECT_FALSE(announcer->checkCondition());
}

TEST_F(SignsTest, someIconsComeWithALevel) {
    auto node = SceneNode::create("Icons");
    auto icons = node->add<LobbyIconsSwitcher>();
    // Levels and icons are paired by position. The next level is 4, so the first icon is due and
    // the second, for level 5, is not.
    icons->levels = {4, 5};
    for (bool isSeen : {false, true, false}) {
        icons->icons.push_back(SceneNode::create("Icon", node));
        // The first icon starts hidden and the second shown, the reverse of what is expected, so
        // the switcher has to change both.
        icons->icons.back()->setActive(isSeen);
    }
    game->frames(2);
    EXPECT_TRUE(icons->icons[0]->isActive());
    EXPECT_FALSE(icons->icons[1]->isActive());
    EXPECT_FALSE(icons->icons[2]->isActive()) << "it has no level";
}

TEST_F(SignsTest, aFamilyOfProductsHasOneForEachNumberOfOpenEpisodes) {
    auto button = SceneNode::create("Buy");
    button->add<InAppCurrencyProductController>();
    auto provider = button->add<EpisodeProductProvider>();
    provider->defaultProductName = "kit_pack";
    EXPECT_FALSE(provider->getProduct()) << "neither kit_pack_0 nor kit_pack";
    auto episodes =
        RuxaLevelManager::instance()->getSeasonEpisodes(RuxaLevelManager::instance()->mainSeason());
    // The number at the end of the product's name is the count of open episodes. Unlocking two
    // turns the lookup from kit_pack_0 into kit_pack_2.
    for (int i : {0, 1})
        Player::data()->applyUDModifications(
            episodes[size_t(i)]->episodeUserData()->createModificationsOnUnlocking());
    EXPECT_EQ(provider->getProduct()->name(), "kit_pack_2");
}

}
