// What a player buys, uses and is given in a level, with an end of the program at every single call that changes a file: each
// change comes whole or not at all.
#include "core/json/JSONNode.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/Player.h"
#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "level/boosts/BoostSwapper.h"
#include "level/boosts/BoostSwitcher.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "level/session/LobbyToInGamePasser.h"
#include "lobby/panels/SeasonChests.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "tests/tools/life/Processes.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Compares two views of the same goods: what the running game counts, and what its file would give
// back after an end. Both are arrays in one order, so a step can be judged with a plain ==.
class BoostPaymentsTest : public testing::Test {
protected:
    // The order counts: stock, saved and the numbers expected at the end of the test all go by
    // these indices.
    static constexpr const char* resources[] = {
        "gold",        "boostHammer", "boostSwapElements", "boostCross", "additionalMoves", "rum",
        "amuletMoves", "horn",        "amuletBomb",        "chest"};
    using Stock = std::array<int, std::size(resources) + 1>; // and how many gifts are marked as given

    struct Step {
        const char* name;
        std::function<void()> play;
    };
    // A stock found on disk, with the step that was being played just then. One step may leave
    // several.
    struct Save {
        size_t step;
        Stock stock;
    };

    ~BoostPaymentsTest() override { std::filesystem::remove_all(folder); }

    static Stock stock() {
        Stock stock{};
        for (size_t i = 0; i < std::size(resources); ++i) stock[i] = PlayerWallet::of(resources[i])->value();
        // Adds one for each mark, so the last number runs from 0 to 3.
        for (const char* tool : {"boostHammer", "boostSwapElements", "boostCross"})
            stock.back() += PlayerWallet::wasGiven(std::string(tool) + "_won");
        return stock;
    }
    // What a start after an end at this moment would find.
    Stock saved() const {
        // Before the first save there is no file, and an empty object stands in for it.
        JSONNode progress = JSONNode::parse(Files::read(folder / "ud.json").value_or("{}"));
        Stock stock{};
        for (size_t i = 0; i < std::size(resources); ++i)
            stock[i] = progress["resources"][resources[i]]["count"].asInt();
        // Here it is enough that the key exists; its value isn't looked at.
        for (const char* tool : {"boostHammer", "boostSwapElements", "boostCross"})
            stock.back() += progress["PersistentPrefsUD"].containsKey(std::string(tool) + "_won");
        return stock;
    }

    const std::filesystem::path folder = testing::TempDir() + "boosts-" + std::to_string(getpid());
};

TEST_F(BoostPaymentsTest, anEndAtAnyCallThatChangesAFileCostsNothingAndGivesNothingTwice) {
    End end = runInProcess([&] { // as the disk that it watches stays a faulty one
        Options options = TestGame::withContent();
        options.data = folder;
        TestGame game(options);
        Scenes::load("Preloader");
        game.seconds(1.5);
        DebugModel::disableHints = true;
        auto popups = PopupManager::instance();
        // The second before gives the window time to open, the time after lets the click take
        // effect.
        auto press = [&](const char* button) {
            game.seconds(1);
            ASSERT_TRUE(popups->activePopup()) << button;
            popups->activePopup()->node()->at(button)->get<Button>()->onClick.raise();
            game.seconds(1.5);
        };
        auto session = [] { return S::di<FMInGameCycleController>(); };
        auto use = [&](const char* tool) {
            auto boosts = S::di<BoostSwitcher>();
            auto boost = boosts->boostFor(tool).as<LocalBoost>();
            // A tool that is active already isn't activated a second time.
            EXPECT_TRUE(boost->isActive() || boosts->activateBoost(boost)) << tool;
            auto swap = session()->availableShuffles().at(0);
            auto input = session()->gridInputController();
            // The places come from a swap that the board allows, so the glove can use both. A tool
            // that needs one place is no longer active after the first touch, and the loop ends
            // there.
            for (auto& place : {swap.sourceCellPosition, swap.targetCellPosition}) {
                if (!boost->isActive()) break;
                place->onTouchEnter();
                input->pointerReleased.raise(place);
            }
            game.seconds(4);
        };
        auto move = [&] {
            auto swap = session()->availableShuffles().at(0);
            session()->swap(swap.sourceCellPosition, swap.targetCellPosition);
            game.seconds(3);
        };
        // Each step builds on those before it: the hammer that strikes has to be bought first, and
        // the gifts come after the win. Their positions also matter for stocks, where stocks[i +
        // 1] belongs to steps[i].
        const Step steps[] = {
            {"the first move pays for what was taken along", move},
            {"hammers are bought",
             [&] {
                 auto boosts = S::di<BoostSwitcher>();
                 boosts->activateBoost(boosts->boostFor("boostHammer"));
                 press("Panel/Buy");
             }},
            {"the hammer strikes", [&] { use("boostHammer"); }},
            {"the glove swaps", [&] { use("boostSwapElements"); }},
            {"the rake rakes", [&] { use("boostCross"); }},
            {"moves are bought",
             [&] {
                 // Takes far more than is left, so that the new result ends the moves and the
                 // window that sells more comes up.
                 session()->currentInGameResources()[0]->modifyAmount(-100);
                 session()->updateGameResult();
                 game.seconds(2);
                 press("Panel/Far/Buttons/Buy");
             }},
            {"the first of them is played", move},
            {"a chest is taken",
             [&] {
                 RewardAnimatedPurchase::play(SeasonChests::nextAward(), {}, SeasonChests::nextClaim());
                 game.seconds(1);
             }},
            {"the level is won",
             [&] {
                 session()->winToWin();
                 game.seconds(3);
                 popups->closeActivePopup();
                 game.seconds(1);
             }},
            {"the first gift is taken", [&] { press("Panel/Take"); }},
            {"the second gift is taken", [&] { press("Panel/Take"); }},
            {"the third gift is taken", [&] { press("Panel/Take"); }},
        };
        breakOffTalk();
        for (auto [resource, amount] : {std::pair("gold", 1000),
                                        {"boostSwapElements", 2},
                                        {"boostCross", 2},
                                        {"amuletMoves", 1},
                                        {"horn", 1},
                                        {"amuletBomb", 1}})
            PlayerWallet::add(resource, amount);
        // The unknown name stands in the middle on purpose of the check: amuletBomb comes after it
        // and still has to be used up, as the 0 expected at the end shows.
        LobbyToInGamePasser::instance()->startBoostUsage = {"amuletMoves", "unknown", "horn", "amuletBomb"};
        PlayerWallet::giveOnce("boostHammer", 0, "boostHammer_given"); // so that there is none left
        auto levels = D::i<AbstractGEManager>()->getModelManager();
        D::i<IGameSceneLoader>()->loadLevel(levels->getModel<LvlModel>("20"));
        game.seconds(5);

        auto save = [&] {
            bool isSaved = false;
            Player::data()->whenSaved([&] { isSaved = true; });
            while (!isSaved) game.frames(1);
        };
        save();
        std::vector<Save> saves;
        // Declared outside the loop, because keep notes it while a step is being played.
        size_t step = 0;
        auto keep = [&] {
            Stock now = saved();
            // Many calls leave the goods as they are, so a stock is noted only when it differs
            // from the last: A, A, B, B becomes A, B.
            if (saves.empty() || saves.back().stock != now) saves.push_back({step, now});
        };
        // Notes the stock before anything is played, so saves has an entry to compare with from
        // the start.
        keep();
        FaultyDisk::watch(folder);
        // Before each call the disk shows what the call before it has left. The result of the last
        // one has no call after it, so the loop looks once more when all is saved.
        FaultyDisk::beforeCall = keep;
        std::vector<Stock> stocks{stock()}; // before the first step, and after each
        for (; step < std::size(steps); step++) {
            steps[step].play();
            save();
            keep();
            stocks.push_back(stock());
            // A step without effect would make the two stocks that are allowed for it the same,
            // and its check would say nothing.
            EXPECT_NE(stocks[step], stocks[step + 1]) << "nothing changed when " << steps[step].name;
        }
        // The hook refers to variables of this block and mustn't run once they are gone.
        FaultyDisk::beforeCall = {};
        // The gold is that of stocks[9], after the win: the three gifts behind it may add tools
        // but no gold. The last number says that all three are marked as given.
        EXPECT_EQ(saves.back().stock, (Stock{stocks[9][0], 4, 4, 3, 0, 1, 0, 1, 0, 1, 3}));
        EXPECT_GE(saves.size(), std::size(steps));
        // For what was saved while hammers were bought, stocks[1] and stocks[2] are allowed. Gold
        // that is gone without the hammers, or hammers with the gold still there, would match
        // neither.
        for (auto& [step, now] : saves)
            EXPECT_TRUE(now == stocks[step] || now == stocks[step + 1])
                << testing::PrintToString(now) << " when " << steps[step].name;
    });
    // All of the play ran in another process, and how that ended is what is known of it here.
    EXPECT_EQ(end, End::Normal);
}

}
