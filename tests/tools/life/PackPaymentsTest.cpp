// A purchase for money, with an end of the program at every single call that changes a file, the store's own included: who has
// paid has the goods once, and who hasn't has none.
#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tests/support/Buyer.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "tests/tools/life/StoreSteps.h"

namespace game {

// Checks purchases by playing one in a process, keeping the folder before each call that changes a
// file, and starting the game again from each copy. The store's sales lie in the same folder, so a
// copy holds both sides of the purchase as they were at that moment. A start from a copy has to
// complete any open sale before the goods are compared with what was paid. The last test fills the
// disk instead of ending the program.
class PackPaymentsTest : public testing::Test {
protected:
    static constexpr const char* pack = "kit_pack_1";
    // The three resources of the pack, compared together so that a part of the goods is a failure
    // too.
    struct Stock {
        int gold, hammers, moves;
        bool operator==(const Stock&) const = default;
    };
    static constexpr Stock goods{500, 3, 5};

    ~PackPaymentsTest() override { std::filesystem::remove_all(root); }

    // The values are given by position, so their order has to be that of the fields in Stock.
    static Stock stock() {
        auto count = [](const char* resource) { return PlayerWallet::of(resource)->value(); };
        return {count("gold"), count("boostHammer"), count("amuletMoves")};
    }
    static Options options(const std::filesystem::path& folder) {
        Options options = TestGame::withContent();
        options.data = folder;
        return options;
    }
    // The played run and the starts from copies share this, so that they differ in nothing but the
    // folder.
    static void start(TestGame& game) {
        Scenes::load("Preloader");
        game.seconds(2);
        breakOffTalk();
    }
    // True without any sale as well, so a copy from before the purchase doesn't have to wait for
    // one.
    static bool isAllComplete(const std::filesystem::path& folder) {
        return std::ranges::all_of(StoreSteps::sales(folder),
                                   [](auto& sale) { return sale["isComplete"].asBool(); });
    }

    // Buys it, and keeps the folder as it was before each call that changed one of its files: 0, 1, … Gives how many.
    int buyStepByStep(TestGame& game, const char* product) {
        // The watch begins before the purchase, so copy 0 is the player who hasn't bought anything
        // yet.
        StoreSteps steps(root, folder);
        steps.watch();
        Buyer buyer;
        buyer.buy(product);
        EXPECT_TRUE(waitFor(game, Buyer::isAsked));
        Buyer::tap("BuyNow");
        EXPECT_TRUE(waitFor(game, [&] { return !buyer.heard.empty(); }));
        // The game hears of its goods separately from the store's note that the sale is complete,
        // so both are waited for; otherwise the last steps could be missing from the copies.
        EXPECT_TRUE(waitFor(game, [&] { return isAllComplete(folder); }));
        game.seconds(1);
        int count = steps.end();
        // Exactly one message may come: a second "complete" for the same purchase fails here.
        EXPECT_EQ(buyer.heard, std::vector<std::string>{std::string(product) + " complete"});
        return count;
    }

    const std::filesystem::path root = testing::TempDir() + "packs-" + std::to_string(getpid()),
                                folder = root / "player";
};

TEST_F(PackPaymentsTest, anEndAtAnyCallThatChangesAFileNeitherCostsNorGivesAnything) {
    // Shared between the processes: the played one fills them in, and those started from the
    // copies compare with them.
    auto& before = shared<Stock>();
    auto& count = shared<int>(); // of the folders as they were before the calls: 0, 1, …
    End end = runInProcess([&] {
        TestGame game(options(folder));
        start(game);
        before = stock();
        count = buyStepByStep(game, pack);
    });
    ASSERT_EQ(end, End::Normal);
    EXPECT_GE(count, 5) << "before, the entry, the sale, the goods, the end";
    int paid = StoreSteps::startFromEach(root, count, [&](auto& copy, bool hasPaid) {
        TestGame game(options(copy));
        start(game);
        // A sale that was left open is completed by this start, so the stock is read only after
        // that.
        EXPECT_TRUE(waitFor(game, [&] { return isAllComplete(copy); }));
        Stock now = stock();
        // A paid copy must have 500 gold, 3 hammers and 5 moves more than before, no matter
        // whether the goods were already saved in it or came with this start. An unpaid one must
        // have just what it had.
        Stock expected = before;
        if (hasPaid)
            expected = {before.gold + goods.gold, before.hammers + goods.hammers, before.moves + goods.moves};
        EXPECT_EQ(now, expected) << now.gold << " " << now.hammers << " " << now.moves;
    });
    // The copies with the sale, with the goods and with the end all count as paid.
    EXPECT_GE(paid, 3);
}

// It is bought first and becomes a ticket of the present voyage then.
TEST_F(PackPaymentsTest, whoHasPaidForTheTicketOfTheVoyageHasIt) {
    auto& count = shared<int>();
    // Looked up anew at each call, and null as long as the events aren't there, so it can be
    // polled from the first frame.
    auto voyage = [] {
        auto events = D::i<SinglePlayerEventManager>();
        return events ? events->getEventByName("battlePass").as<BattlePassEvent>() : nullptr;
    };
    End end = runInProcess([&] {
        TestGame game(options(folder));
        Act::of({"won", "32"})->begin();
        start(game);
        ASSERT_TRUE(waitFor(game, [&] { return bool(voyage()); }));
        // Activated before the steps are watched. The starts from copies only wait for the voyage
        // and don't activate it again, so it has to come from the save.
        D::i<SinglePlayerEventManager>()->debugActivateEvent(voyage(),
                                                             DateTimeProvider::now() + std::chrono::days(9));
        game.seconds(1);
        count = buyStepByStep(game, "battle_pass_ticket");
        EXPECT_TRUE(voyage()->isGoldStatus());
    });
    ASSERT_EQ(end, End::Normal);
    int paid = StoreSteps::startFromEach(root, count, [&](auto& copy, bool hasPaid) {
        TestGame game(options(copy));
        start(game);
        EXPECT_TRUE(waitFor(game, [&] { return isAllComplete(copy); }));
        EXPECT_TRUE(waitFor(game, [&] { return voyage() && voyage()->isReallyActivated(); }));
        game.seconds(1);
        EXPECT_EQ(voyage()->isGoldStatus(), hasPaid);
        // The gold status raises the most lives from 5 to 8, so this shows that the ticket has its
        // effect and not only its mark.
        EXPECT_EQ(PlayerWallet::of("life")->incrementalMaxValue(), hasPaid ? 8 : 5);
        // Zero in both cases: a paid ticket has been turned into the status and must not lie in
        // the wallet as well.
        EXPECT_EQ(PlayerWallet::of(BattlePassEvent::ticketResource)->value(), 0);
    });
    EXPECT_GE(paid, 3);
}

// Tries three times in one game: with a disk that is full from the start, with one that fills up
// while the store asks, and with room again.
TEST_F(PackPaymentsTest, aFullDiskTakesNoMoney) {
    End end = runInProcess([&] {
        TestGame game(options(folder));
        start(game);
        Stock before = stock();
        FaultyDisk::watch(folder);
        auto buy = [&](bool isRoomLater) {
            Buyer buyer;
            buyer.buy(pack);
            // Waits for either one, because the first try fails before the store asks anything.
            waitFor(game, [&] { return Buyer::isAsked() || !buyer.heard.empty(); });
            // Set between the question and the tap, so the game could still write its entry, but
            // the store can't write the sale.
            if (isRoomLater) FaultyDisk::then = FaultyDisk::Fault::Full;
            Buyer::tap("BuyNow");
            waitFor(game, [&] { return !buyer.heard.empty(); });
            return buyer.heard;
        };
        using Heard = std::vector<std::string>;
        FaultyDisk::then = FaultyDisk::Fault::Full;
        EXPECT_EQ(buy(false), Heard{"kit_pack_1 failed"}) << "the store isn't even asked";
        FaultyDisk::then = FaultyDisk::Fault::None;
        EXPECT_EQ(buy(true), Heard{"kit_pack_1 failed"}) << "the store can't note the sale";
        // Both failures together must leave the stock as it was and no sale behind.
        EXPECT_EQ(stock(), before);
        EXPECT_TRUE(StoreSteps::sales(folder).empty());
        FaultyDisk::then = FaultyDisk::Fault::None;
        // The same pack can be bought once there is room, so the failed tries don't block a later
        // one.
        EXPECT_EQ(buy(false), Heard{"kit_pack_1 complete"});
        EXPECT_EQ(stock().gold, before.gold + goods.gold);
    });
    EXPECT_EQ(end, End::Normal);
}

}
