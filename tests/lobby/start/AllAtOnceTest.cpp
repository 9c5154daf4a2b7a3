// A player comes back to the island after a long time: two chests, the gift after an update, and the rating are
// due, a thing wants to be shown, and there is a lesson.
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "data/entities/Player.h"
#include "data/profile/UserProfileController.h"
#include "engine/scene/Time.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "lobby/scenarios/LobbyToLobbyPasser.h"
#include "lobby/scenarios/Visit.h"
#include "models/catalogue/LvlModel.h"
#include "models/catalogue/LvlUserData.h"
#include "models/config/FMResourcesController.h"
#include "tests/lobby/IslandTest.h"
#include "tests/lobby/start/ChestSeason.h"
#include "ui/Events.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

constexpr const char *chest = "ChestPopups/ChestAwardPopup", *update = "UpdateInfoPopup/UpdateInfoPopup",
                     *rating = "RatingPopup";
const std::vector<std::string> all{chest, chest, update, rating};
constexpr int goldOfAll = 50 + 80 + 50;

// Is over after a second.
struct Lesson : AbstractLobbyTutorial {
    bool isTutorialCompleted() const override { return false; }
    void startTutorial() override { startSteplet(run()); }
    void markTutorialAsCompleted(bool) override {}
    Steplet run() {
        co_yield Seconds{1};
        completeTutorial();
    }
};

// Has no popup for anybody.
struct BrokenFactory : AbstractPopupFactory {
    Steplet createPopup(std::string, Ref<SceneNode>, Created created, double) override {
        created(nullptr);
        co_return;
    }
};

class AllAtOnceTest : public IslandTest {
protected:
    void SetUp() override {
        IslandTest::SetUp();
        game.reset();
        addChestSeason(folder);
        start();
        UDModifications wins; // 8 chest levels, and the main ones up to a boost
        int next = FMResourcesController::getUnlockingLvlNumber("amuletBomb") - 1;
        for (auto& level : D::i<AbstractGEManager>()->getModelManager()->getModels<LvlModel>()) {
            bool isChest = level->id > 9000;
            if (isChest ? level->id <= 9008 : level->calcLvlNumber() < next)
                std::ranges::copy(
                    LvlUserData::createLvlStateModification(level->id, LvlUserData::LVL_STATE_COMPLETED),
                    std::back_inserter(wins));
        }
        Player::data()->applyUDModifications(wins);
        auto profile = UserProfileController::instance()->userProfile();
        profile->setHigherUserAppVersion("0.9.0");
        profile->saveUserProfile();
        game->seconds(1);
        gold_ = gold();
        comeBack();
    }

    void comeBack() {
        if (auto passer = LobbyToLobbyPasser::instance()) passer->focusTarget = "hut";
        SceneLoaderManager::instance()->reloadScene();
        while (SceneLoaderManager::instance()->isLoading()) game->frames(1);
        notify(
            PopupClosed{{"CompleteLocationPopup", ""}}); // the card of a day, after which a rating may come
        opened_.clear();
        lastPopupAt_ = Time::real();
    }

    // Closes each popup after half a second. Ends when nothing has happened for a while, or at one of that name.
    void play(const std::string& until = "") {
        bool wasOpen = PopupManager::instance()->isPopupOpenedOrOpening();
        for (int quiet = 0; quiet < 64 * 6; ++quiet) {
            Visit::instance()->allow(1000); // however many there are
            game->frames(1);
            auto popups = PopupManager::instance();
            bool isOpen = popups->isPopupOpenedOrOpening();
            if (isOpen && !wasOpen) {
                EXPECT_GE(Time::real() - lastPopupAt_, 0.5) << "the player needs a rest";
            }
            if (isOpen) quiet = 0, lastPopupAt_ = Time::real();
            wasOpen = isOpen;
            auto popup = popups->activePopup();
            if (!popup) continue;
            EXPECT_EQ(popups->popupCount(), 1);
            for (auto& name : std::set(all.begin(), all.end()))
                if (popups->isPopupActive(name)) opened_.push_back(name);
            game->seconds(0.5);
            if (opened_.back() == until) return;
            popup->onCloseButton();
            while (popups->isPopupOpenedOrOpening()) game->frames(1);
        }
    }

    // As a kill would: what isn't on the disk yet is lost.
    void kill() {
        std::filesystem::copy(folder, folder + "_killed", std::filesystem::copy_options::recursive);
        game.reset();
        std::filesystem::remove_all(folder);
        std::filesystem::rename(folder + "_killed", folder);
        start();
        comeBack();
    }

    std::vector<std::string> opened_;
    int gold_ = 0;
    double lastPopupAt_ = 0;
};

TEST_F(AllAtOnceTest, oneComesAfterTheOther) {
    auto lesson = SceneNode::create("Lesson")->add<Lesson>();
    int lessons = 0;
    S::di<LobbyIdleScenario>()->addIdle([&](Action<> done) {
        lesson->showTutorial([=, &lessons] {
            ++lessons;
            done();
        });
    });
    play();
    EXPECT_EQ(opened_, all);
    EXPECT_EQ(gold(), gold_ + goldOfAll);
    EXPECT_EQ(lessons, 1);
    EXPECT_TRUE(LobbyToLobbyPasser::instance()->focusTarget.empty());
    comeBack();
    play();
    EXPECT_EQ(opened_, std::vector<std::string>{}) << "each comes once";
}

TEST_F(AllAtOnceTest, whatCantOpenLetsTheNextOneCome) {
    auto popups = PopupManager::instance();
    auto factory = std::exchange(popups->popupFactory, SceneNode::create("Factory")->add<BrokenFactory>());
    bool isLastDone = false;
    S::di<LobbyIdleScenario>()->addIdle([&] { isLastDone = true; });
    game->seconds(30);
    EXPECT_TRUE(isLastDone);
    EXPECT_EQ(gold(), gold_);
    popups->popupFactory = factory;
    comeBack();
    play();
    EXPECT_EQ(gold(), gold_ + goldOfAll) << "no gift is lost";
}

TEST_F(AllAtOnceTest, anItemMayBeDestroyedWhileItRuns) {
    auto queue = S::di<LobbyIdleScenario>();
    play(update);
    for (auto& item : queue->scenarioItems)
        if (Type::of(*item).name() == "UpdateRewardScenarioItem") destroy(item);
    play();
    EXPECT_EQ(opened_.back(), rating);
    EXPECT_EQ(gold(), gold_ + goldOfAll);
}

TEST_F(AllAtOnceTest, aKillLosesNoGiftAndPaysNoneTwice) {
    for (auto* moment : {chest, update}) {
        play(moment);
        kill();
    }
    play();
    EXPECT_EQ(gold(), gold_ + goldOfAll);
}

}

}
