// What comes with each day and each rank, with an end of the program at every single call that changes a file, from the tap to
// the landing: the next start has the goods and doesn't offer them, or offers them and hasn't.
#include "core/json/JSONNode.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/GiftsRedeemController.h"
#include "live/experience/ExperienceController.h"
#include "tests/support/EventPlay.h"
#include "tests/tools/life/KeptFolders.h"
#include "tests/tools/life/Processes.h"

namespace game {

// Two stages: one process takes all rewards while the folder is kept again and again, then each
// kept folder is started in a process of its own and compared with what the first one noted.
class BonusPaymentsTest : public testing::Test {
protected:
    static constexpr const char* time = "2027-02-01 10:00";
    static constexpr std::array goods{"gold",       "horn",        "amuletMoves",
                                      "amuletBomb", "boostHammer", "boostSwapElements"};
    using Stock = std::array<int64_t, goods.size() + 1>; // and until when lives are endless
    // Filled in one process and read in another, so it holds plain numbers and arrays and nothing
    // that points to memory elsewhere.
    struct Steps {
        int count;                   // of the folders as they were before the calls: 0, 1, …
        std::array<Stock, 4> stocks; // before the first step, and after each
    };

    ~BonusPaymentsTest() override { std::filesystem::remove_all(root); }

    static Stock stock() {
        Stock stock{};
        for (size_t i = 0; i < goods.size(); ++i) stock[i] = PlayerWallet::of(goods[i])->value();
        stock.back() = PlayerWallet::of("life")->infiniteUntil();
        return stock;
    }
    // In the order in which the test takes them, so that what is taken forms an unbroken run from
    // the front.
    static std::array<bool, 3> taken() {
        return {!D::i<BonusManager>()->isReadyToTake("DailyBonus"), !GiftsRedeemController::isReady(),
                D::i<ExperienceController>()->currentLvl() > 0};
    }
    static void save(TestGame& game) {
        bool isSaved = false;
        // Saving ends during later frames, so the game has to go on until the answer comes.
        Player::data()->whenSaved([&] { isSaved = true; });
        while (!isSaved) game.frames(1);
    }

    const std::filesystem::path root = testing::TempDir() + "bonuses-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(BonusPaymentsTest, anEndAtAnyCallThatChangesAFileNeitherLosesAnythingNorGivesItTwice) {
    auto& steps = shared<Steps>();
    End end = runInProcess([&] {
        EventPlay play(folder, time, 52);
        play.windows(12);
        D::i<ExperienceController>()->addExperience(10);
        // Has to be on disk before the watch begins, or the first folders would lack the
        // experience that the third reward needs.
        save(play.engine);
        KeptFolders kept(root, folder);
        kept.watch();
        const struct {
            std::function<void()> open;
            const char* take;
        } rewards[]{{[] { D::i<BonusManager>()->openBonusPopup("DailyBonus"); }, "Panel/Take"},
                    {[] { Scenes::find<GiftsRedeemController>()->openGiftPopup(); }, "Panel/Buttons/Take"},
                    {[] { D::i<ExperienceController>()->giveRewards(); }, "Panel/Take"}};
        steps.stocks[0] = stock();
        for (size_t i = 0; i < std::size(rewards); ++i) {
            rewards[i].open();
            play.engine.seconds(2);
            auto popup = PopupManager::instance()->activePopup();
            ASSERT_TRUE(popup) << i;
            popup->node()->at(rewards[i].take)->get<Button>()->onClick.raise();
            play.engine.seconds(4);
            save(play.engine);
            kept.keep();
            steps.stocks[i + 1] = stock();
            // Were two neighbouring stocks equal, the check below couldn't tell a lost reward from
            // one that was given.
            EXPECT_NE(steps.stocks[i], steps.stocks[i + 1]);
        }
        steps.count = kept.end();
    });
    ASSERT_EQ(end, End::Normal);
    // There are four states, from none taken to all three, and fewer folders couldn't show them
    // all.
    EXPECT_GE(steps.count, 4);
    for (int i = 0; i < steps.count; ++i) {
        end = runInProcess([&] {
            EventPlay play(root / std::to_string(i), time, 52);
            auto isTaken = taken();
            // The number of rewards taken picks the stock to expect: true, true, false gives 2 and
            // so stocks[2]. A gap such as true, false, true has the same sum, which is why the
            // order is checked as well.
            auto step = size_t(std::ranges::count(isTaken, true));
            EXPECT_TRUE(std::ranges::is_sorted(isTaken, std::greater()));
            EXPECT_EQ(stock(), steps.stocks[step]) << "after " << step << " of them";
        });
        // Tells which folder it was when a start from it breaks off.
        EXPECT_EQ(end, End::Normal) << "folder " << i;
    }
}

}
