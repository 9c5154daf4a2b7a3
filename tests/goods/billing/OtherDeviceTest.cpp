// What one device of a player has paid for, and the store delivers to another one.
#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "goods/billing/PurchaseJournal.h"
#include "models/config/IPiggyBank.h"
#include "models/config/PiggyBankModificationsBehaviour.h"
#include "tests/data/userdata/OnlineRun.h"
#include "tests/support/GameServer.h"
#include "tests/support/TestFolder.h"

namespace game {

static constexpr const char *pack = "gold_pack_1", *pig = "piggy_bank"; // 300 gold, and what is in it

class OtherDeviceTest : public testing::Test {
protected:
    // Opens from 500 gold. The tests use 600 and 700 for a pig that can be sold, and 40 for one
    // that can't, so gold given with 40 in it must come from what another device wrote down.
    struct Safe : IPiggyBank {
        int gold = 0;
        int currentProgress() const override { return gold; }
        bool canBeOpened() const override { return gold >= 500; }
    };
    // One run of the game on one device. What the device remembers lies in its folder, so starting
    // again with the same name continues it, while answers begins empty.
    struct Device : OnlineRun {
        Device(const std::filesystem::path& folder, const std::string& server, int goldInPig)
            : OnlineRun(folder, server, {{&Type::of<ProductModel>(), &Type::of<PersistentPrefUserData>()}},
                        addProducts) {
            safe->gold = goldInPig;
            ComponentProvider::registerComponent<IPersistentPrefs>(
                ComponentProvider::instance()->node()->add<PersistentPrefsManager>());
            ComponentProvider::registerComponent<IPiggyBank>(safe);
            ComponentProvider::registerComponent<PurchaseJournal>(journal);
        }
        static void addProducts(GameRun& run) {
            auto gold = std::make_shared<ProductModel>(1, pack);
            gold->setModifications({more("gold", 300)});
            // The pig has no fixed amount, unlike the pack: its behaviour works it out, so the
            // same product may be worth different sums on two devices.
            auto full =
                std::make_shared<ProductModel>(2, pig, std::make_shared<PiggyBankModificationsBehaviour>());
            run.models->addOrUpdateModels(Type::of<ProductModel>(), {gold, full}, false);
        }
        std::string begin(const char* product) {
            std::optional<std::string> entry;
            journal->begin({models->getModel<ProductModel>(product)},
                           [&](const std::string& name) { entry = name; });
            // The name arrives later through the callback, which writes to a local. Waiting here
            // keeps that local alive until then.
            until([&] { return entry.has_value(); });
            return *entry;
        }
        void deliver(const std::string& product, const std::string& entry) {
            // The transaction is "t1" each time, so a repeated call is the same delivery again. As
            // long as answers is empty, the store has had no reply.
            journal->deliver({product, "t1", false, entry},
                             [this](bool isSaved) { answers += isSaved ? "complete " : "pending "; });
        }

        std::shared_ptr<Safe> safe = std::make_shared<Safe>();
        std::shared_ptr<PurchaseJournal> journal = std::make_shared<PurchaseJournal>();
        std::string answers; // to the store
    };

    void start(const char* device, int goldInPig = 0) {
        // The old run has to end first. Assigning alone would build the new one while the old
        // still lives, and both use the one ComponentProvider.
        run.reset();
        run = std::make_unique<Device>(folder.path / device, server.url(), goldInPig);
    }
    // On the phone, which ends before the store has delivered.
    std::string buy(const char* product, bool isSent = true) {
        // The run stays open after buy(), so a test may go on with the phone; the next start()
        // ends it. Without isSent the server doesn't hear of the entry.
        start("phone", 700);
        if (isSent) run->logIn();
        std::string entry = run->begin(product);
        if (isSent) run->send();
        return entry;
    }

    void pass(double seconds) {
        // Always 500 frames, so pass(10) takes steps of 0.02 seconds and pass(0) runs frames in
        // which no time goes by.
        for (int i = 0; i < 500; i++) run->frame(seconds / 500);
    }

    TestFolder folder{"other-device"};
    GameServer server;
    std::unique_ptr<Device> run;
};

TEST_F(OtherDeviceTest, whatWasPaidThereIsGivenHereAndCountsOnceForBoth) {
    std::string entry = buy(pig);
    for (const char* device : {"tablet", "phone"}) {
        // The pig here holds 40, so the 700 can only come from the phone's entry. The phone's own
        // turn comes second and must not make it 1400.
        start(device, 40);
        run->deliver(pig, entry); // as soon as the game listens
        run->deliver(pig, entry);
        run->logIn();
        // Both deliveries get an answer, though only one of them brings gold.
        run->until([&] { return run->answers == "complete complete "; });
        run->fetch();
        run->send();
        EXPECT_EQ(run->count("gold"), 700) << device;
    }
    start("tablet");
    run->logIn();
    run->fetch();
    EXPECT_EQ(run->count("gold"), 700);
}

// The other one is gone for good, before the server could hear of it.
TEST_F(OtherDeviceTest, whatNobodyKnowsIsPaidAsFarAsItCanBe) {
    using enum GameServer::Fault;
    // With no entry to be found, a pack has its fixed 300. A pig pays what is in the one here, 600
    // and not the phone's 700, or nothing if it can't be opened. With a failing server the journal
    // waits nearly as long as patience before it gives anything.
    struct {
        const char* product;
        int goldInPig; // here
        GameServer::Fault fault;
        double seconds; // for which the store waits
        int gained;
    } cases[] = {
        {pack, 0, None, 0, 300},
        {pack, 0, ErrorStatus, PurchaseJournal::patience - 1, 300},
        {pig, 600, None, 0, 600},
        {pig, 40, None, 0, 0}, // that wasn't sold
    };
    for (auto& [product, goldInPig, fault, seconds, gained] : cases) {
        SCOPED_TRACE(product + std::to_string(goldInPig));
        std::string entry = buy(product, false);
        // Each case needs a tablet that remembers nothing of the one before.
        std::filesystem::remove_all(folder.path / "tablet");
        server.forget();
        start("tablet", goldInPig);
        run->logIn();
        // Set after the login, which needs a working server.
        server.fault = fault;
        run->deliver(product, entry);
        pass(seconds);
        EXPECT_EQ(run->answers, "");
        pass(10);
        EXPECT_EQ(run->count("gold"), gained);
        EXPECT_EQ(run->answers, gained ? "complete " : "") << "the store keeps what isn't given";
    }
}

TEST_F(OtherDeviceTest, whatTheServerHearsOfLaterIsGivenThen) {
    std::string entry = buy(pig);
    // Kept before the server forgets them and added again below, as if the phone had reached it
    // late.
    auto changes = server.changes();
    server.forget();
    start("tablet", 40);
    run->logIn();
    run->deliver(pig, entry);
    pass(10);
    EXPECT_EQ(run->answers, "");
    for (auto& change : changes.childs()) server.add(change);
    run->fetch();
    pass(10);
    EXPECT_EQ(run->count("gold"), 700);
}

// "That didn't work", though it was paid.
TEST_F(OtherDeviceTest, whatTheStoreRefusedHereAndDeliversAllTheSameWaitsForNoServer) {
    std::string entry = buy(pack);
    server.fault = GameServer::Fault::ErrorStatus;
    // The entry is in this device's own journal, so even after cancel() the delivery can be
    // settled while the server fails.
    run->journal->cancel(entry);
    run->deliver(pack, entry);
    pass(5);
    EXPECT_EQ(run->answers, "complete ");
    EXPECT_EQ(run->count("gold"), 300);
}

// The pig was fuller when it was paid.
TEST_F(OtherDeviceTest, whatAnOlderCopyOfThisDeviceDoesntKnowIsntPaidTwice) {
    std::string entry = buy(pig);
    run->deliver(pig, entry);
    run->until([&] { return run->answers == "complete "; });
    run->send();
    run.reset();
    // Only the save and its copy go, and the rest of the folder stays. The server knows of the
    // payment, since it was sent before.
    for (const char* name : {"ud.json", "ud.json.copy"})
        std::filesystem::remove(folder.path / "phone" / name);
    start("phone", 600);
    run->deliver(pig, entry);
    // Not logged in yet, and a pig with 600 could be opened. Paying from it now would add to the
    // 700 that the server brings back.
    pass(5);
    run->logIn();
    run->until([&] { return run->answers == "complete "; });
    run->fetch();
    EXPECT_EQ(run->count("gold"), 700);
}

// An empty pig may wait for days.
TEST_F(OtherDeviceTest, aServerInTroubleIsAskedEverMoreSeldom) {
    std::string entry = buy(pig, false);
    start("tablet", 40);
    run->logIn();
    server.fault = GameServer::Fault::ErrorStatus;
    run->deliver(pig, entry);
    // Taken after the delivery, so the count covers the ten minutes alone. Fewer than 30 requests
    // means less than three a minute on average.
    int before = server.requests;
    for (int minute = 0; minute < 10; minute++) pass(60);
    EXPECT_LT(server.requests - before, 30);
}

// The one that was paid went by another name in the store, which the game doesn't know any more.
TEST_F(OtherDeviceTest, aPriceTestThatHasEndedTakesNothingAway) {
    std::string entry = buy(pack);
    // No product of that name was added to this run, so the entry has to say what was bought.
    run->deliver("gold_pack_1_cheap", entry);
    run->until([&] { return run->answers == "complete "; });
    EXPECT_EQ(run->count("gold"), 300);
}

}
