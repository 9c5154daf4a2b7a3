// The first hammer, glove and rake of a new player. With LESSONS=50 each comes 50 times, and on each board from level 6 on.
#include "presentation/boosts/ToolLesson.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/boosts/LocalBoost.h"
#include "models/config/FMResourcesController.h"
#include "models/ingame/ShippedBoards.h"
#include "presentation/hints/RuxaInGameHintBlob.h"
#include "presentation/scene/LevelScene.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Null when the variable is not set; then only a few seeds and boards are tried.
const char* const many = std::getenv("LESSONS");
// The order counts: comesTrue() takes from a tool's place here how many cells it should hit.
const std::vector<std::string> tools{"boostHammer", "boostSwapElements", "boostCross"};

// Follows a lesson from its first hint to the finished strike. play() makes a single tool look
// new, lesson() waits for a hint by its key, and comesTrue() does what the hints ask and checks
// what it led to.
class ToolLessonTest : public testing::Test {
protected:
    ToolLessonTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        D::i<IGameSceneLoader>()->loadLevel(
            D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>("5"));
        game.seconds(1);
        scene = Scenes::find<LevelScene>();
    }

    // A player who knows all but this tool.
    void play(int number, const std::string& tool, uint64_t seed) {
        // Seeded before the level starts, so that a failing seed brings the same board again.
        Random::shared() = Random(seed);
        // The missing entry marks a tool as new. The other two are marked as used, so that their
        // lessons stay away.
        for (auto& one : tools) one == tool ? Prefs::remove(one + "_used") : Prefs::setInt(one + "_used", 1);
        auto level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(number));
        level->setInGame(ShippedBoards::read(Device::shippedFolder(), number));
        scene->play(level);
        session = scene->session();
        boosts = S::di<BoostSwitcher>();
        game.frames(2);
        // The tests wait for the lesson without making a move, so it has to be allowed from the
        // very start.
        S::di<ToolLesson>()->firstStep = 0;
    }
    // Reads what else there is to tell.
    Ref<InGameHintBlob> lesson(const std::string& what) {
        // Waits up to 12 seconds of game time. Any other hint is hidden as it appears, and null
        // means that the wanted one never came.
        for (int i = 0; i < 64 * 12; ++i) {
            game.frames(1);
            auto hint = Scenes::find<InGameHintBlob>();
            if (hint && hint->hintMessageLabel->key == what) return hint;
            if (hint) hint->hide();
        }
        return nullptr;
    }
    bool isFree() {
        for (int i = 0; i < 64 * 20; ++i) {
            game.frames(1);
            if (session->currentGameResult() != GameResult::unknown) return true;
            // The first frame of rest decides: a cell whose input is still locked then gives false
            // at once, without further waiting. A level that has ended counts as free.
            if (session->isUserInterventionAwaiting() && !session->isSomethingHappening() &&
                session->grid()->isAllCellPositionsUnlocked())
                return std::ranges::none_of(
                    session->grid()->currentSector().allCellPositionList(),
                    [&](auto& one) { return session->gridInputController()->isLock(*one); });
        }
        return false;
    }

    void comesTrue(const std::string& tool) {
        auto hint = lesson(tool + "_lesson");
        ASSERT_TRUE(hint);
        auto boost = boosts->boostFor(tool).as<LocalBoost>();
        EXPECT_GT(PlayerWallet::of(tool)->value(), 0);
        // During the lesson just the tool it is about can be used.
        for (auto& other : tools) EXPECT_EQ(boosts->isLocked(*boosts->boostFor(other)), other != tool);
        ASSERT_TRUE(boosts->activateBoost(boost));
        hint = lesson(tool + "_aim");
        ASSERT_TRUE(hint);
        ASSERT_TRUE(boost->isActive()) << "it stays in hand";
        // Remembered before the strike, as using a tool must not count as a step.
        int moves = session->currentStep();
        CellPositions hits;
        Action<CellPositions> onUsed([&](const CellPositions& targets) { hits = targets; });
        boost->usedOn.add(onUsed);
        // Touches the cells that the hint leaves open, in its order. Once the tool has done its
        // work and is no longer active, no more releases are sent.
        for (IntVector2 place : hint->hint().unlockedCellPos) {
            auto position = session->grid()->globalGetCellPositionForced(place);
            position->onTouchEnter();
            if (boost->isActive()) session->gridInputController()->pointerReleased.raise(position);
        }
        game.frames(2);
        ASSERT_FALSE(hits.empty()) << "the place can be hit";
        // The hammer at index 0 must hit one cell, the swap at index 1 two, and the cross at index
        // 2 at least three, since larger counts are cut down to 3.
        EXPECT_EQ(std::min<size_t>(hits.size(), 3),
                  size_t(1 + (std::ranges::find(tools, tool) - tools.begin())))
            << "one, a pair, many";
        DebugModel::disableHints = true; // what the board brings now is no matter of this lesson
        // Does not leave the method on failure, so the static flag is always reset on the next
        // line.
        EXPECT_TRUE(isFree());
        DebugModel::disableHints = false;
        EXPECT_EQ(session->currentStep(), moves);
        EXPECT_FALSE(Scenes::find<InGameHintBlob>());
        EXPECT_FALSE(ToolLesson::isNewTool(*boost));
    }

    TestGame game;
    Ref<LevelScene> scene;
    Ref<FMInGameCycleController> session;
    Ref<BoostSwitcher> boosts;
};

}

TEST_F(ToolLessonTest, eachToolExplainsItselfWhereItOpens) {
    int seeds = many ? std::stoi(many) : 2;
    for (auto& tool : tools)
        for (int seed = 1; seed <= seeds; ++seed) {
            SCOPED_TRACE(tool + ", seed " + std::to_string(seed));
            play(FMResourcesController::getUnlockingLvlNumber(tool), tool, uint64_t(seed));
            comesTrue(tool);
        }
}

TEST_F(ToolLessonTest, itComesTrueOnAnyBoard) {
    // A tool may open only after the board being tried, so all three are made available by force.
    for (auto& tool : tools) D::i<BaseResourcesController>()->setSkillAvailabilityOverride(tool, true);
    for (int level = 6; level <= 90; ++level)
        for (auto& tool : tools) {
            // Numbers the pairs of level and tool from 18 to 272 and keeps the multiples of 41
            // unless LESSONS is set. That leaves six, the first being 41 = 13 * 3 + 2, the cross
            // in level 13.
            if (!many && (level * 3 + int(&tool - &tools[0])) % 41) continue;
            SCOPED_TRACE(tool + " in level " + std::to_string(level));
            play(level, tool, 1);
            comesTrue(tool);
        }
}

}
