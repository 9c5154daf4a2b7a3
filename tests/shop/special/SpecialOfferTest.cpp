// Special offers without a screen: their definitions, their clocks, and what was bought.
#include "core/steplets/AppStateListener.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"
#include "tests/goods/products/Sales.h"

namespace game {

// Has two ways to let time go by: pass() runs frames, so timers notice each step, while
// moveClock() changes the clock at one stroke without any frame, as a player does in the device's
// settings.
class SpecialOfferTest : public Sales {
protected:
    using Offer = std::shared_ptr<SpecialOfferModel>;

    // The clock is shared by all tests, so one that moved it would otherwise shift the times of
    // the next.
    SpecialOfferTest() { DateTimeProvider::reset(); }

    // Two products, a run of an hour and a pause of ten minutes, unless told otherwise. What is in
    // more goes in last, so it can also replace values set before.
    static JSONNode definition(int duration = 3600, int cooldown = 600, const char* more = "{}") {
        JSONNode offer = JSONNode::parse(R"({"name": "photo", "popupName": "Photo",
            "startDateTime": "2026-01-01 00:00:00", "endDateTime": "2099-01-01 00:00:00",
            "productNames": [{"product": "a", "fullPriceProduct": "b"}, {"product": "c"}]})");
        offer["durationSeconds"] = duration;
        offer["cooldown"] = cooldown;
        offer.include(JSONNode::parse(more));
        return offer;
    }
    // The result has one place for each definition, with null for a faulty one, so an index here
    // is also the index there.
    static SpecialOfferLoader::Offers readAll(std::initializer_list<JSONNode> definitions) {
        JSONArray offers;
        for (auto& definition : definitions) offers.add(definition);
        return SpecialOfferLoader::offerModelsFromJson(offers);
    }
    static Offer read(const JSONNode& definition) { return readAll({definition})[0]; }
    static int64_t now() { return TimeUtils::getUnixTimeStamp(); }
    // Two frames of half a second for each second: pass(100) runs 200 frames.
    void pass(int64_t seconds) { game.frames(int(seconds * 2), 0.5); }
    static void moveClock(int64_t seconds) {
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::seconds(seconds));
    }
    // Delivers a purchase the way the player's data gets it, without telling the offer. The offer
    // has to find it by itself.
    static void give(const Claim& claim) { Player::data()->applyUDModifications(claim.together); }
};

TEST_F(SpecialOfferTest, runsBeginAndEndOnTheSecondAlsoAfterARestart) {
    Offer offer = read(definition());
    EXPECT_FALSE(offer->isActive());
    EXPECT_EQ(offer->userData->remainingTime(), 3600);
    offer->userData->markTimerAsStarted();
    int timeOuts = 0;
    // A run and its pause last 3600 + 600 = 4200 seconds. begin moves by exactly that, so a run
    // that started a little late because of the frames would be noticed in the next round.
    for (int64_t round = 0, begin = now(); round < 3; ++round, begin += 4200) {
        SCOPED_TRACE(round);
        // Has to be added in each round, since the offer is read anew below and then has another
        // timer.
        offer->userData->timer()->timeOutEvent().add([&] { ++timeOuts; });
        EXPECT_EQ(offer->userData->timerStartedTimestamp(), begin);
        EXPECT_EQ(offer->userData->cooldownStartedTimestamp(), begin + 3600);
        EXPECT_EQ(offer->userData->cooldownEndedTimestamp(), begin + 4200);
        // Reckoned from now, so that it ends one second before the limit; the two seconds after it
        // then cross it, from 3599 to 3601.
        pass(begin + 3599 - now());
        EXPECT_TRUE(offer->isActive());
        offer->userData->markTimerAsStarted(); // who looks at it doesn't lengthen it
        pass(2);
        EXPECT_FALSE(offer->isActive());
        EXPECT_TRUE(offer->userData->isInCooldown());
        EXPECT_EQ(timeOuts, round + 1);
        // The old object has to retire before the definition is read again, or two of them would
        // work on the same saved progress.
        offer->userData->retire();
        offer = read(definition());
        pass(begin + 4199 - now());
        EXPECT_TRUE(offer->userData->isInCooldown());
        pass(2);
        EXPECT_TRUE(offer->isActive());
    }
}

TEST_F(SpecialOfferTest, whoBuysEverythingEndsTheRunAndThePauseCountsFromThen) {
    Offer offer = read(definition());
    auto& progress = *offer->userData;
    progress.markTimerAsStarted();
    int64_t begin = now();
    int timeOuts = 0;
    progress.timer()->timeOutEvent().add([&] { ++timeOuts; });
    progress.markProductAsBought(1);
    // The second product went first, so the current one is still the first that isn't bought.
    EXPECT_EQ(progress.currentProductIndex(), 0);
    pass(100);
    EXPECT_TRUE(offer->isActive());
    // The last purchase ends the run at once: the event comes within this call, before any frame.
    progress.markProductAsBought(0);
    EXPECT_EQ(timeOuts, 1);
    EXPECT_TRUE(progress.isInCooldown());
    // Bought after 100 seconds, plus the pause of 600, makes 700. Counted from the planned end it
    // would have been 4200.
    EXPECT_EQ(progress.cooldownEndedTimestamp(), begin + 700);
    EXPECT_TRUE(progress.isEverythingBought()) << "a window can still show it";
    pass(601);
    EXPECT_TRUE(offer->isActive());
    // The new run sells everything again, so no product may still be marked.
    EXPECT_EQ(progress.boughtProductsMask(), 0);
}

TEST_F(SpecialOfferTest, purchasesThatNobodySawCountForTheRunThatSoldThem) {
    Offer offer = read(definition());
    offer->userData->markTimerAsStarted();
    // Both claims are taken in the first run and belong to it, whenever they are delivered.
    Claim first = offer->userData->claimFor(0), second = offer->userData->claimFor(1);
    give(first);
    offer->userData->retire(); // the game was killed
    offer = read(definition());
    // Bit 0 is the first product. It was delivered before the restart without an update, so
    // reading the definition has to pick it up.
    EXPECT_EQ(offer->userData->boughtProductsMask(), 1);
    EXPECT_TRUE(offer->isActive());
    give(second);
    offer->userData->update();
    EXPECT_TRUE(offer->userData->isInCooldown());
    pass(601);
    EXPECT_TRUE(offer->isActive());
    // The same claim comes again, now in the next run. It belongs to the run before, so it must
    // not mark a product here.
    give(second); // the store was late
    EXPECT_EQ(offer->userData->boughtProductsMask(), 0);
}

TEST_F(SpecialOfferTest, aClockThatIsSetBackLosesNoPurchase) {
    Offer offer = read(definition());
    offer->userData->markTimerAsStarted();
    Claim onItsWay = offer->userData->claimFor(1);
    // The clock now shows a time before the run's start. The claim made earlier must still be
    // matched to this run.
    moveClock(-100);
    offer->userData->update();
    give(onItsWay);
    EXPECT_TRUE(offer->userData->isProductBought(1));
}

TEST_F(SpecialOfferTest, aRunWaitsForTheStoresAnswer) {
    Offer offer = read(definition());
    offer->userData->markTimerAsStarted();
    // As long as the lock is held, the end of the run waits: 3700 seconds are past the 3600, yet a
    // purchase still counts for it.
    Lock asking = offer->userData->lockExpiration();
    pass(3700);
    EXPECT_FALSE(offer->userData->isInCooldown());
    give(offer->userData->claimFor(0));
    EXPECT_TRUE(offer->userData->isProductBought(0));
    // The overdue end comes with the release itself, with no frame in between.
    asking.release();
    EXPECT_TRUE(offer->userData->isInCooldown());
}

TEST_F(SpecialOfferTest, noClockMakesARunOrAPauseLonger) {
    constexpr int64_t year = 365 * TimeUtils::daySeconds;
    for (bool isOver : {false, true}) {
        SCOPED_TRACE(isOver);
        Offer offer = read(definition());
        offer->userData->stopTimer();
        moveClock(year);
        // Starts the run, and in the second round also its pause, a year ahead of the true time.
        // Once the clock is back, the saved start lies in the future.
        offer->userData->markTimerAsStarted();
        if (isOver) offer->userData->stopTimer();
        moveClock(-year);
        offer->userData->update();
        EXPECT_EQ(offer->isActive(), !isOver);
        EXPECT_EQ(offer->userData->isInCooldown(), isOver);
        // No more than a full run of 3600 or a full pause of 600 may be left. One second later the
        // states have changed places: the run is over, or the pause has led to a new run.
        pass(isOver ? 601 : 3601);
        EXPECT_EQ(offer->isActive(), isOver);
        offer->userData->retire();
    }
}

TEST_F(SpecialOfferTest, newParametersCountInEachState) {
    Offer offer = read(definition(3600, 600));
    offer->userData->markTimerAsStarted();
    // Stands for a restart with other parameters: the progress is kept, while duration and pause
    // are new.
    auto replace = [&](int duration, int cooldown) {
        offer->userData->retire();
        offer = read(definition(duration, cooldown));
    };
    pass(1000);
    replace(2000, 600);
    // The new duration counts from the old start: 2000 - 1000 that have passed leaves 1000.
    EXPECT_EQ(offer->userData->remainingTime(), 1000);
    pass(1001);
    EXPECT_TRUE(offer->userData->isInCooldown());
    replace(2000, 300);
    // One second of the pause has gone by already, so 299 more reach the new 300, where the old
    // 600 would still hold.
    pass(299);
    EXPECT_TRUE(offer->isActive());
    // A pause of 0 means that no further run follows. The current one still lasts its 2000
    // seconds, and then the offer is neither active nor in a pause.
    replace(2000, 0);
    pass(2001);
    EXPECT_FALSE(offer->isActive());
    EXPECT_FALSE(offer->userData->isInCooldown()) << "that was the last one";
    // Longer than any pause used before, so nothing left over from the old parameters can start
    // the offer again.
    pass(700);
    EXPECT_FALSE(offer->isActive());
}

TEST_F(SpecialOfferTest, aFaultyDefinitionCostsThatOfferOnly) {
    // The first has an end that isn't a date, the second an unknown name among its goods. The
    // third has odd values too, such as an empty level, but these are accepted.
    auto offers =
        readAll({definition(1, 1, R"({"endDateTime": "tomorrow"})"),
                 definition(1, 1, R"({"modifications": [{"gold": "100"}, {"glod": "5"}]})"),
                 definition(1, 1, R"({"modifications": [{"gold": "100", "life": "infinite_until:3600"}],
                                      "type": "oneshot", "periodic": "Day", "discount": 50, "untilLevel": ""})")});
    EXPECT_FALSE(offers[0]);
    EXPECT_FALSE(offers[1]);
    ASSERT_TRUE(offers[2]);
    // One entry that names two goods gives two modifications.
    EXPECT_EQ(offers[2]->getModifications().size(), 2);
    // An empty level means no upper limit.
    EXPECT_EQ(offers[2]->untilLevel, std::numeric_limits<int>::max());

    // Written out and read again, the offer has to keep its type, period, goods, products and end.
    Offer copy = read(offers[2]->toJson());
    EXPECT_EQ(copy->type, SpecialOfferModel::OfferType::OneShot);
    EXPECT_EQ(copy->offerPeriodicType, SpecialOfferModel::OfferPeriodicType::Day);
    EXPECT_EQ(copy->getModifications().size(), 2);
    EXPECT_EQ(copy->productNames().size(), 2);
    EXPECT_EQ(copy->endDateTime, offers[2]->endDateTime);
    EXPECT_EQ(copy->discount, 0);
}

TEST_F(SpecialOfferTest, offersThatCameByALinkStayUntilTheirEnd) {
    ComponentProvider::instance()->node()->add<AppStateListener>();
    // Stands for a start of the game: a new manager that gets its offers from what was saved.
    auto start = [] {
        auto manager = std::make_shared<SpecialOfferManager>();
        manager->make();
        manager->onDataLoaded();
        return manager;
    };
    auto manager = start();
    Offer offer = read(definition(1, 1, R"({"generic": "true", "endDateTime": "2026-07-01 00:00:00"})"));
    manager->addSpecialOffer(offer, true);
    // This one would last until 2099. Had it replaced the first, the last start below would still
    // find it.
    manager->addSpecialOffer(read(definition()), true); // the name is taken
    EXPECT_EQ(manager->getSpecialOffer("photo"), offer);
    manager = start();
    ASSERT_TRUE(manager->getSpecialOffer("photo"));
    EXPECT_EQ(manager->getGenericSpecialOffers().size(), 1);
    // Sixty days lead from June past the end on the first of July.
    moveClock(60 * TimeUtils::daySeconds);
    manager = start();
    EXPECT_FALSE(manager->getSpecialOffer("photo"));
    // The offer that has ended is also taken out of the saved text, not just left unread.
    EXPECT_EQ(Prefs::getText(SpecialOfferManager::specialOfferPref), "{}");
}

TEST_F(SpecialOfferTest, timesOfAnotherDayHaveItsOffset) {
    using std::chrono::hours;
    // The offset of today. The zone below gives the one that belongs to a date, two hours from
    // April to October and one hour otherwise.
    Device::facts().utcOffset = hours(2); // it is June
    Device::facts().zone = [](UtcTime time) {
        auto month = std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(time)).month();
        return month >= std::chrono::April && month <= std::chrono::October ? hours(2) : hours(1);
    };
    auto utc = [](const char* time) {
        return toText(TimeUtils::unixTimeStamp2DateTime(
            TimeUtils::localToUnixTimeStamp(TimeUtils::parseMySQLDateTime(time))));
    };
    EXPECT_EQ(utc("2026-07-01 12:00:00"), "2026-07-01 10:00:00");
    // In winter one hour is taken off, which leads into the year before. With today's two hours it
    // would be 22:00.
    EXPECT_EQ(utc("2027-01-01 00:00:00"), "2026-12-31 23:00:00");
}

}
