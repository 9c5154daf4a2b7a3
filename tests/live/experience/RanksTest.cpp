// Won levels bring experience, experience brings ranks, and each rank its reward, once.
#include "data/parameters/GameParameters.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "live/experience/ExperienceController.h"
#include "live/experience/ExperienceMainPopup.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/popups/WinPopup.h"
#include "presentation/rewards/RewardPopupView.h"
#include "tests/support/EventPlay.h"

namespace game {

namespace {

class RanksTest : public testing::Test {
protected:
    // Runs after the test body, so the EventPlay in it is already gone and no longer uses the
    // folder.
    ~RanksTest() override { std::filesystem::remove_all(folder); }

    static int amount(const char* resource) { return PlayerWallet::of(resource)->value(); }
    // Asked for anew at each call, since the service belongs to the game that is running and a
    // test may start more than one.
    static Service<ExperienceController> ranks() { return D::i<ExperienceController>(); }
    static Ref<Popup> popup() { return PopupManager::instance()->activePopup(); }

    const std::filesystem::path folder = testing::TempDir() + "ranks-" + std::to_string(getpid());
    static constexpr const char* monday = "2027-02-01 12:00";
};

}

TEST_F(RanksTest, aWonLevelBringsExperienceFromLevel50On) {
    for (int won : {48, 49}) {
        // Each turn has a folder of its own; otherwise the second game would start from what the
        // first one saved.
        EventPlay play(folder / std::to_string(won), monday, won);
        // With 48 levels won, level 49 is played and brings nothing; with 49 won it is level 50,
        // which brings 15.
        auto level =
            D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(won + 1));
        D::i<IGameSceneLoader>()->loadLevel(level);
        play.engine.seconds(6);
        S::di<FMInGameCycleController>()->winToWin();
        EXPECT_EQ(amount("exp"), won == 49 ? 15 : 0) << "level 50 is a hard one";
        for (int i = 0; i < 20 && !popup().as<WinPopup>(); ++i) play.engine.seconds(0.5);
        play.engine.seconds(3);
        auto panels = popup()->node()->allInChildren<WinRewardPanel>();
        // Below level 50 the window must have no panel at all, not one that says "+0".
        ASSERT_EQ(panels.size(), won == 49 ? 1u : 0u);
        for (auto& panel : panels) EXPECT_EQ(panel->countText->textCounter->text, "+15");
    }
}

TEST_F(RanksTest, oneRankIsTakenAfterTheOther) {
    EventPlay play(folder, monday, 52);
    play.windows(30);
    ranks()->addExperience(45);
    // 45 is enough for two ranks, which need 10 and 40, but neither is taken yet, so the count
    // still starts from zero.
    EXPECT_EQ(ranks()->nextAvailableLevel(), 2);
    EXPECT_EQ(ranks()->localCount(), 45);
    play.visit();
    // Up to 60 steps of half a second, as other windows and talks may come before the list.
    for (int i = 0; i < 60 && !popup().as<ExperienceMainPopup>(); ++i) play.listen(0.5);
    ASSERT_TRUE(popup().as<ExperienceMainPopup>()) << "the list opens by itself";
    play.engine.seconds(1);

    int gold = amount("gold"), hammers = amount("boostHammer");
    for (int rank : {1, 2}) {
        auto list = popup().as<ExperienceMainPopup>();
        // The count is cut off at what the rank needs: 45 shows as 10 of 10, then as 40 of 40.
        EXPECT_EQ(list->progress->text, rank == 1 ? "10 / 10" : "40 / 40") << "never more than full";
        auto cards = list->node()->allInChildren<ExperiencePopupLevelView>();
        ASSERT_EQ(cards.size(), 10u);
        // Both taps come before any time passes. The sums after the loop show that the second
        // brings nothing.
        for (int i = 0; i < 2; ++i) cards[size_t(rank - 1)]->giveRewards(); // a second tap
        play.engine.seconds(1);
        ASSERT_TRUE(popup().as<RewardPopupView>());
        // The rank rises only when the window with the reward is closed; while it is open, the old
        // one still holds.
        EXPECT_EQ(ranks()->currentLvl(), rank - 1);
        popup()->onCloseButton();
        play.engine.seconds(3);
        EXPECT_EQ(ranks()->currentLvl(), rank);
        ASSERT_TRUE(popup().as<ExperienceMainPopup>());
    }
    EXPECT_EQ(amount("gold"), gold + 30);
    EXPECT_EQ(amount("boostHammer"), hammers + 1);
    EXPECT_FALSE(ranks()->isLvlUpAvailable());
    // Of the 45 points 40 went into the second rank, which leaves 5 towards the third.
    EXPECT_EQ(ranks()->localCount(), 5);
    EXPECT_EQ(ranks()->nearestProgress(), 35);
    ranks()->giveRewards();
    play.engine.seconds(1);
    EXPECT_TRUE(popup().as<ExperienceMainPopup>()) << "nothing is left to be taken";
}

TEST_F(RanksTest, theListIsNeverTheFourthWindowInARow) {
    EventPlay play(folder, monday, 52);
    // Clears away what opens at the start, so that the windows counted later are those of this
    // test.
    play.windows(30);
    Visit::instance()->begin();
    ranks()->addExperience(45);
    for (int i = 0; i < 3; ++i)
        S::di<LobbyIdleScenario>()->addIdle([](const Action<>& done) {
            // `done` is handed over for both endings, because the next idle step waits for it
            // whether the window was closed or broken off.
            PopupManager::instance()->openPopup("GameExitPopup", {.closed = done, .aborted = done});
        });
    // The list is due all the time, but after three windows it must hold back; the next visit
    // brings it.
    EXPECT_EQ(play.windows(10), std::vector<std::string>(3, "GameExitPopup"));
    Visit::instance()->begin();
    EXPECT_TRUE(std::ranges::count(play.windows(10), "Ranks"));
}

// The game server may send other parameters at any time.
TEST_F(RanksTest, theListStaysAwayOnceThereAreNone) {
    EventPlay play(folder, monday, 52);
    play.windows(30);
    // The points come first, so the list is due when the parameters lose all ranks.
    ranks()->addExperience(45);
    D::i<GameParameters>()->change(ExperienceController::parameterName,
                                   JSONNode::parse(R"({"expToLvl": []})"));
    play.visit();
    for (int i = 0; i < 20; ++i) {
        // Looks after every half second for 10 seconds, since a list that opened and closed again
        // would escape a single look at the end.
        play.listen(0.5);
        ASSERT_FALSE(popup().as<ExperienceMainPopup>());
    }
}

TEST_F(RanksTest, aRankWithoutAProductOfItsOwnStillBringsSomething) {
    EventPlay play(folder, monday, 52);
    // Two lives are taken away first, so that the payment has something to fill up.
    PlayerWallet::add("life", -2);
    auto instead = ranks()->getProduct("reward_exp_10");
    ASSERT_TRUE(instead);
    ASSERT_TRUE(Claims::pay(*instead));
    EXPECT_EQ(amount("life"), 5);
}

}
