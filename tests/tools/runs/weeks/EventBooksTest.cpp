// The books of the machine's weeks notice what would cost a player something, and nothing else.
#include "tools/runs/weeks/EventBooks.h"

#include "core/eventbus/GameEvents.h"
#include "data/Events.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/framework/SinglePlayerEventWithSubTargets.h"
#include "tests/support/EventPlay.h"

namespace game {

class EventBooksTest : public testing::Test {
protected:
    ~EventBooksTest() override {
        books.reset();
        std::filesystem::remove_all(folder);
    }

    // The books need some frames before their verdict counts, so they look before each of 60
    // frames and have to be settled afterwards.
    void look() {
        for (int i = 0; i < 60; ++i) {
            books->look();
            play.engine.frames(1);
        }
        EXPECT_TRUE(books->isSettled());
    }
    // The first gift of the souvenirs.
    void give() {
        // Pays the first product and sets LastRewardedLevel in the same claim. A second call pays
        // the same gift again, which is what the books have to notice.
        auto stall = play.event<SinglePlayerEventWithSubTargets>("collect");
        EXPECT_TRUE(Claims::pay(*stall->subRewards.at(0).product(),
                                {.together = stall->progressChanges(0, {{"LastRewardedLevel", 3}})}));
        look();
    }

    const std::filesystem::path folder = testing::TempDir() + "books-" + std::to_string(getpid());
    EventPlay play{folder, "2027-02-05 12:00"}; // souvenirs are sold
    // Declared before the books, which write into it; new books made from the same pages stand for
    // a restart.
    JSONNode pages = JSONClass();
    std::shared_ptr<EventBooks> books = std::make_shared<EventBooks>(pages);
};

TEST_F(EventBooksTest, noticeAGiftThatComesTwice) {
    look();
    give();
    EXPECT_EQ(books->complaint(), "");
    EXPECT_EQ(pages[EventBooks::events].asInt(), 30);
    give();
    EXPECT_NE(books->complaint(), "");
}

TEST_F(EventBooksTest, beginAnewWithTheProgressThatALogInBrings) {
    look();
    give();
    // Another progress arrives and the scene is begun again, so the gift paid before no longer
    // counts.
    notify(ProgressReceived{.isAnother = true});
    Act::of({"scene", "again"})->begin();
    for (int i = 0; i < 5; ++i) look();
    give();
    EXPECT_EQ(books->complaint(), "") << "there it is the first one";
    give();
    EXPECT_NE(books->complaint(), "");
}

TEST_F(EventBooksTest, countAGiftThatComesBeforeTheEvents) {
    look();
    notify(ProgressReceived{.isAnother = true});
    Act::of({"scene", "again"})->begin();
    while (D::i<SinglePlayerEventManager>()) play.engine.frames(1);
    // The old event manager is gone by now, so the new books begin without events and the gold
    // arrives before them.
    books = std::make_shared<EventBooks>(pages);
    books->look();
    PlayerWallet::add("gold", 50);
    for (int i = 0; i < 5; ++i) look();
    EXPECT_TRUE(D::i<SinglePlayerEventManager>());
    EXPECT_EQ(books->complaint(), "");
}

TEST_F(EventBooksTest, noticeAGiftThatNeverComes) {
    auto stall = play.event<SinglePlayerEventWithSubTargets>("collect");
    // Progress 3 earns the gift. While the event runs it may still come; once the event is ended
    // unpaid, it is missed.
    stall->setLevelsProgress(3);
    look();
    EXPECT_EQ(books->complaint(), "");
    D::i<SinglePlayerEventManager>()->debugDeactivateEvent(stall);
    look();
    EXPECT_NE(books->complaint(), "");
}

TEST_F(EventBooksTest, noticeGoldThatARestartHasLost) {
    look();
    PlayerWallet::add("gold", 30);
    look();
    books = std::make_shared<EventBooks>(pages);
    look();
    EXPECT_EQ(books->complaint(), "");
    PlayerWallet::add("gold", 30);
    // A copy through text keeps the pages as they were before look() noted the last 30 gold: the
    // wallet is 30 ahead of them, which is no loss.
    JSONNode ofKilled = JSONNode::parse(pages.toString()); // while it was being saved
    look();
    books = std::make_shared<EventBooks>(ofKilled);
    look();
    EXPECT_EQ(books->complaint(), "");
    // Now the pages claim 30 gold more than the wallet holds, which is a loss.
    pages["balance"] = pages["balance"].asInt() + 30;
    books = std::make_shared<EventBooks>(pages);
    look();
    EXPECT_NE(books->complaint(), "");
}

}
