// Boosts at any moment in the whole level scene: in cascades, below a bubble, several at once. With ALL_LEVELS=1 in each of the
// ninety levels, else in a few that --gtest_random_seed chooses.
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/boosts/LocalBoost.h"
#include "level/bubbles/BlobManager.h"
#include "models/ingame/ShippedBoards.h"
#include "presentation/hints/InGameHintBlob.h"
#include "presentation/scene/LevelScene.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Plays random turns in one level scene and gathers the errors logged meanwhile. A round opens a
// level with start(), takes some turns with doAnything(), and is then either left as it is or
// watched until comesToRest().
class BusyPlayerTest : public testing::Test {
protected:
    BusyPlayerTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        game.seconds(1.5);
        D::i<IGameSceneLoader>()->loadLevel(model(1));
        game.seconds(1);
        // Added after the first level has loaded, so only errors from here on count.
        Log::received.add(onLog);
        // More than the longest run can use: 180 rounds of at most 19 turns, with one boost each,
        // make 3420.
        for (const char* one :
             {"boostHammer", "boostSwapElements", "boostCross", "amuletMoves", "horn", "amuletBomb"})
            PlayerWallet::add(one, 9999);
    }
    ~BusyPlayerTest() override { Log::received.remove(onLog); }

    static std::shared_ptr<LvlModel> model(int number) {
        auto level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(std::to_string(number));
        level->setInGame(ShippedBoards::read(Device::shippedFolder(), number));
        return level;
    }
    void start(int number) { // what is explained goes with the old scene
        if (auto hint = Scenes::find<InGameHintBlob>()) destroyNow(hint->node());
        auto scene = Scenes::find<LevelScene>();
        scene->play(model(number));
        // Fetched again for each level, or the turns would go to the session of the level before.
        session = scene->session();
        boosts = S::di<BoostSwitcher>();
        // The range leaves out its upper end, so this waits one, two or three seconds.
        game.seconds(double(chance.range(1, 4)));
    }

    CellPosition& anyPlace() {
        auto& places = session->grid()->currentSector().allCellPositionList();
        return *places[size_t(chance.range(0, int(places.size())))];
    }
    void doAnything() {
        game.frames(chance.range(1, 40));
        auto& swaps = session->availableShuffles();
        // A swap is made in about half of the turns that find the board waiting for one. The boost
        // below is tried whatever the board is doing, and a refusal is no failure.
        if (!swaps.empty() && chance.range(0, 2) == 0 && session->isUserInterventionAwaiting()) {
            auto swap = swaps[size_t(chance.range(0, int(swaps.size())))];
            session->swap(swap.sourceCellPosition, swap.targetCellPosition);
        }
        auto boost = boosts->boosts()[size_t(chance.range(0, int(boosts->boosts().size())))];
        boost->isAutoActivatedBoost ? boosts->tryActivateBoost(boost) : boosts->activateBoost(boost);
        // One to three cells are touched, so a tool that wants a pair may get half of it, all of
        // it or more.
        for (int touches = chance.range(1, 4); touches > 0; --touches) {
            auto& place = anyPlace();
            place.onTouchEnter();
            session->gridInputController()->pointerReleased.raise(&place);
        }
    }
    // Whoever explains something is sent away.
    bool comesToRest() {
        // An armed boost waits for a touch that will not come now, so it is put down first.
        if (auto armed = boosts->currentActivatedBoost()) armed->deactivate();
        for (int i = 0; i < 64 * 60; ++i) {
            game.frames(1);
            if (auto hint = Scenes::find<InGameHintBlob>()) hint->hide();
            if (session->currentGameResult() != GameResult::unknown) return true;
            // All of this must hold in the same frame, for at most 60 seconds at 64 frames each. A
            // finished level counts as rest too.
            if (session->isUserInterventionAwaiting() && !session->isSomethingHappening() &&
                !session->canSomethingHappen() && session->grid()->isAllCellPositionsUnlocked() &&
                !S::di<BlobManager>()->activeBlobAmount())
                return true;
        }
        return false;
    }

    // The same seed gives the same levels, pauses and turns again.
    Random chance{uint64_t(testing::UnitTest::GetInstance()->random_seed()) + 1};
    TestGame game;
    std::vector<std::string> errors;
    // A member, because the destructor must remove the very action that was added; it captures
    // this fixture, which the log outlives.
    const Action<std::string, std::string, Log::Level> onLog{
        [this](const std::string& text, const std::string&, Log::Level level) {
            if (level == Log::Level::Error || level == Log::Level::Exception) errors.push_back(text);
        }};
    Ref<FMInGameCycleController> session;
    Ref<BoostSwitcher> boosts;
};

}

TEST_F(BusyPlayerTest, leavesNothingLockedAndNoBubbleWaiting) {
    bool isAll = std::getenv("ALL_LEVELS");
    for (int i = 0; i < (isAll ? 180 : 6); ++i) {
        // Each level comes twice: rounds 0 and 1 play level 1, rounds 178 and 179 level 90.
        int number = isAll ? 1 + i / 2 : chance.range(1, 91);
        SCOPED_TRACE("level " + std::to_string(number));
        start(number);
        for (int turn = chance.range(3, 20); turn > 0 && session->currentGameResult() == GameResult::unknown;
             --turn)
            doAnything();
        // Thus start() also has to replace a scene that is still busy.
        if (i % 2) continue; // the next one begins at once
        EXPECT_TRUE(comesToRest());
        if (session->currentGameResult() != GameResult::unknown) continue;
        for (auto& boost : boosts->boosts()) EXPECT_FALSE(boosts->isLocked(*boost)) << boost->skillModelName;
    }
    // Comparing whole lists makes a failure print the messages themselves.
    EXPECT_EQ(errors, std::vector<std::string>());
}

}
