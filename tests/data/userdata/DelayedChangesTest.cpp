// What changes while a conversation runs.
#include "engine/base/Files.h"
#include "tests/data/userdata/GameRun.h"

#include <unistd.h>

namespace game {

// Plays the game's user data against a folder on disk and checks what is applied at once and what
// waits while a lock from delayedChanges() is held. A change given or paid under the lock normally
// shows in balance() right away, but reaches count() when the lock is released. Server syncs and
// changes with mayWait off skip the wait. Each test starts from an emptied folder and a freshly
// loaded run.
class DelayedChangesTest : public testing::Test {
protected:
    DelayedChangesTest() {
        std::filesystem::remove_all(folder);
        run.emplace(folder);
        run->load();
    }
    ~DelayedChangesTest() override {
        // The run goes first because its end saves, which would write into a folder already
        // removed.
        run.reset();
        std::filesystem::remove_all(folder);
    }
    void give(const char* resource, int amount, UDApplyOptions options = {}) {
        run->manager->applyUDModifications({run->more(resource, amount)}, options);
    }
    bool buy(const char* goods, int price) {
        return run->manager->pay({run->more("gold", -price)}, {run->more(goods, 1)});
    }
    int balance(const char* resource) { return run->resource(resource)->resourceUserData()->balance(); }
    Lock talk() { return run->manager->delayedChanges().lock(); }

    // The process id keeps parallel test processes apart, while tests within one process share the
    // path and so must clear it. Declared before run, so it is set when the constructor body uses
    // it.
    const std::filesystem::path folder = testing::TempDir() + "delayed-" + std::to_string(getpid());
    std::optional<GameRun> run;
};

TEST_F(DelayedChangesTest, goldIsSpentOnce) {
    give("gold", 100);
    Lock lock = talk();
    EXPECT_TRUE(buy("exp", 60));
    // 60 of the 100 are already promised, so 50 is more than the 40 left.
    EXPECT_FALSE(buy("exp", 50));
    EXPECT_EQ(balance("gold"), 40);
    EXPECT_EQ(run->count("gold"), 100) << "nothing has happened yet";
    lock.release();
    EXPECT_EQ(run->count("gold"), 40);
    EXPECT_EQ(run->count("exp"), 1);
    EXPECT_EQ(balance("gold"), 40);
}

TEST_F(DelayedChangesTest, whatWasWonMeanwhilePaysForMore) {
    Lock lock = talk();
    EXPECT_FALSE(buy("exp", 60));
    give("gold", 100);
    EXPECT_TRUE(buy("exp", 60));
    lock.release();
    EXPECT_EQ(run->count("gold"), 40);
    EXPECT_EQ(run->count("exp"), 1);
}

// What another device has spent meanwhile can't be paid here, but nobody loses what was promised.
TEST_F(DelayedChangesTest, otherDevicesDontWait) {
    give("gold", 100);
    Lock lock = talk();
    EXPECT_TRUE(buy("exp", 60));
    give("gold", -80, {.serverSync = true});
    EXPECT_EQ(run->count("gold"), 20);
    // 20 in hand less the promised 60 would be -40, which shows as 0.
    EXPECT_EQ(balance("gold"), 0);
    give("gold", 50);
    EXPECT_EQ(balance("gold"), 10) << "what is won comes before what is paid";
    // The waiting 50 has to land before the 60 is taken: 20 + 50 - 60 = 10.
    lock.release();
    EXPECT_EQ(run->count("gold"), 10);
    EXPECT_EQ(run->count("exp"), 1);
}

// A store has been paid for these.
TEST_F(DelayedChangesTest, aKillInTheMiddleTakesOnlyWhatWaits) {
    give("gold", 100);
    Lock lock = talk();
    give("gold", 500, {.mayWait = false});
    EXPECT_TRUE(buy("exp", 600));
    run->manager->applyUDModifications({run->pref("name", "Ann")});
    run->manager->saveAllUserDatas();
    run.reset(); // saves, as the game does when it is left
    lock.release();
    run.emplace(folder);
    run->load();
    // The 500 was applied at once and so was saved, while the purchase and the name still waited
    // and are gone.
    EXPECT_EQ(run->count("gold"), 600);
    EXPECT_EQ(run->count("exp"), 0);
    EXPECT_EQ(run->pref("name"), "none");
}

TEST_F(DelayedChangesTest, aBrokenOffConversationLeavesNothing) {
    give("gold", 100);
    Lock lock = talk();
    EXPECT_TRUE(buy("exp", 60));
    run->manager->delayedChanges().cancel();
    // Cancelling gives the promised 60 back though the lock is still held.
    EXPECT_EQ(balance("gold"), 100);
    EXPECT_TRUE(buy("exp", 100)) << "something else goes on";
    lock.release();
    EXPECT_EQ(run->count("gold"), 0);
    EXPECT_EQ(run->count("exp"), 1);
}

TEST_F(DelayedChangesTest, theServerLearnsWhatWaitedThoughOtherDevicesWereHeardOfTwice) {
    const char* sky = "dm_place"; // of which the one that is further stays
    auto hear = [&](const char* place, int64_t time) {
        auto change = run->pref(sky, place);
        change->applyTime = time;
        run->manager->applyUDModifications({change}, {.serverSync = true});
    };
    run->storage->data()["unsynced"] = JSONClass();
    Lock lock = talk();
    run->manager->applyUDModifications({run->pref(sky, "2 0 0 Crab")});
    // Both arrive while Crab waits, the later time first, and neither may displace it.
    hear("1 0 0 Kite", 200);
    hear("0 5 0 Kite", 100);
    lock.release();
    EXPECT_EQ(run->pref(sky), "2 0 0 Crab");
    EXPECT_NE(run->storage->data()["unsynced"].toString().find("Crab"), std::string::npos);
}

// Somebody hears of a change, and a conversation begins with it.
TEST_F(DelayedChangesTest, whatWasChangedBeforeBelongsToBefore) {
    Lock lock;
    run->manager->delayedChanges().beginning.add([&] { give("exp", 1); });
    auto* gold = static_cast<GEUDFieldNumeric*>(run->resource("gold")->resourceUserData()->field("count"));
    gold->valueChangeEvent.add([&](int64_t, int64_t) {
        // The first 10 is already counted when this takes the lock, and the exp given at the
        // beginning counts too. The second 10 finds the lock held and waits, so gold stays at 10.
        if (!lock) lock = talk();
    });
    give("gold", 10);
    give("gold", 10);
    EXPECT_EQ(run->count("gold"), 10);
    EXPECT_EQ(run->count("exp"), 1);
}

}
