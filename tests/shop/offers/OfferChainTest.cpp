/*
 * Walks through the chain of offers by moving the clock, and checks which offer follows and after
 * how many days. A short notation tells what the player refused or bought, and play() turns it
 * into shows, purchases and waiting. Further tests look at the places where time and purchases can
 * get out of step: a closed game, a killed one, a slow store and a second device. The last one
 * mixes such things at random and holds after each step that exactly one offer is present.
 */
#include "engine/base/Random.h"
#include "tests/shop/offers/Chain.h"
#include "tests/support/ChanceSeed.h"

namespace game {

// "dry_crate" was refused, "+dry_crate" bought; of several things "+crate_gold,crate_tools" says which.
static std::string play(Chain& chain, const std::string& runs) {
    // Waits until the offer is due, shows it and, if nothing was bought, lets its whole duration
    // pass; a purchase ends it as soon as show() closes the window. The answer is the next offer
    // and the days until it starts, such as "full_net 3".
    for (auto& run : Text::split(runs, " ")) {
        auto offer = Chain::present().at(0);
        if (Chain::offers()->getOfferState(offer) == Chain::State::soonToBeStarted)
            chain.pass(offer->offerUserData()->nextStartTime() - Chain::now());
        auto bought = run[0] == '+' ? Text::split(run.substr(1), ",") : std::vector<std::string>();
        // A refused offer must have the name that was written. After a plus stand products, which
        // may be called otherwise than their offer, so there the name is compared with itself.
        EXPECT_EQ(offer->name(), bought.empty() ? run : offer->name()) << runs;
        chain.show(offer, bought);
        if (bought.empty()) chain.pass(offer->duration);
    }
    auto next = Chain::present().at(0);
    // Worked out in parts of a day and rounded, so that the few seconds passed on the way don't
    // count.
    double pause = double(next->offerUserData()->nextStartTime() - Chain::now()) / Chain::day;
    return next->name() + " " + Text::toText(std::round(pause));
}

TEST(OfferChainTest, whatComesNextDependsOnWhatWasBought) {
    std::string toCrates = "+dry_crate +spare_tools",
                toSacks = toCrates + " +crate_gold,crate_tools +lost_gold +long_evening";
    // Who refuses a whole round meets dry_crate again after 7 days, and after a second round after
    // 14. Of two_crates it matters which half was bought: gold alone leads to barrel, tools alone
    // to lost_gold.
    for (auto& [runs, next] : std::vector<std::pair<std::string, std::string>>{
             {"+dry_crate", "spare_tools 1"},
             {"dry_crate", "full_net 3"},
             {"dry_crate full_net breakfast odd_tools", "dry_crate 7"},
             {"dry_crate full_net breakfast odd_tools dry_crate full_net breakfast odd_tools",
              "dry_crate 14"},
             {"dry_crate full_net breakfast odd_tools dry_crate +full_net +spare_tools", "two_crates 2"},
             {"dry_crate +full_net spare_tools", "full_net 3"}, // back to where the player came from
             {"dry_crate +full_net spare_tools full_net +breakfast spare_tools", "odd_tools 4"},
             {toCrates, "two_crates 2"},
             {toCrates + " +crate_gold", "barrel 2"},
             {toCrates + " +crate_tools", "lost_gold 2"},
             {toCrates + " two_crates", "full_net 3"},
             {toCrates + " two_crates +full_net +spare_tools", "barrel 2"}, // bought before
             {toSacks, "three_sacks 2"},
             {toSacks + " +barrel", "cellar 3"},
             {toSacks + " +barrel cellar", "three_sacks 4"},
         }) {
        // A new chain for each row, as former purchases and refusals change the way.
        Chain chain;
        EXPECT_EQ(play(chain, runs), next) << runs;
    }
}

TEST(OfferChainTest, anOfferThatRanOutWhileTheGameWasClosedEndedOnTime) {
    Chain chain;
    auto crate = Chain::present().at(0);
    chain.show(crate);
    // Read while the offer runs. The manager is away when that moment passes, and the new one must
    // write down this time and not the time it woke up; the pause of three days counts from there
    // too.
    int64_t end = crate->offerUserData()->expirationTime();
    Chain::offers()->deinit();
    chain.pass(2 * Chain::day);
    std::make_shared<OfferManager>()->init();
    EXPECT_EQ(crate->offerUserData()->finishedTime(), end);
    EXPECT_EQ(Chain::present().at(0)->offerUserData()->nextStartTime(), end + 3 * Chain::day);
}

TEST(OfferChainTest, whoIsKilledAfterPayingHasBoughtJustThat) {
    Chain chain;
    play(chain, "+dry_crate +spare_tools");
    auto crates = Chain::present().at(0);
    chain.pass(2 * Chain::day);
    // Made active without show(), so no display is ever unregistered: the game dies between the
    // payment and the closing of the window.
    Chain::offers()->onOfferBecameActive(crates);
    Chain::buy(*crates, "crate_gold");
    chain.restart();
    EXPECT_EQ(Chain::present().at(0)->name(), "barrel") << "gold and no tools";
    // Tools alone lead to lost_gold in the table above, but the way was chosen at the first
    // restart and must not be chosen again.
    Chain::buy(*crates, "crate_tools"); // delivered days later
    chain.restart();
    EXPECT_EQ(Chain::present().at(0)->name(), "barrel") << "the goods count, the offer is over";
}

TEST(OfferChainTest, aTimeThatRunsOutWaitsForTheStore) {
    Chain chain;
    auto crate = Chain::present().at(0);
    chain.show(crate);
    // While the lock is held the offer stays present beyond its time. The purchase is marked
    // before the release, so the offer ends as bought and spare_tools follows; a refusal would
    // have led to full_net.
    Lock store = Chain::offers()->lockOfferExpiration(crate);
    chain.pass(Chain::day + 5);
    EXPECT_EQ(Chain::present().at(0), crate);
    Chain::buy(*crate, "dry_crate");
    store.release();
    EXPECT_EQ(Chain::present().at(0)->name(), "spare_tools");
}

TEST(OfferChainTest, ofTwoDevicesTheOfferThatEndsLaterStays) {
    Chain chain;
    auto crate = Chain::present().at(0), net = Chain::offers()->getOffer("full_net");
    chain.show(crate);
    chain.pass(3600);
    // Plays the other device: the data say that full_net began an hour after dry_crate.
    // initOffers() then has to settle for one of the two and end the other now.
    Chain::player().applyUDModifications(
        net->offerUserData()->createOnBecameActiveModifications(Chain::now()));
    Chain::offers()->initOffers();
    EXPECT_EQ(Chain::present(), std::vector{net});
    EXPECT_EQ(crate->offerUserData()->finishedTime(), Chain::now());
}

// What another device of the player knew some days ago, and goes on from.
static UDModifications copyOf(const OfferUserData& data) {
    // Takes the numeric fields where the last change wins, since an old value can overwrite a
    // newer one there. Fields of other kinds are left out.
    UDModifications all;
    for (auto* field : data.fields())
        if (auto* number = dynamic_cast<GEUDFieldNumeric*>(field);
            number->strategy() == SyncStrategy::LastChange)
            all.push_back(UDModification::createUDModification<OfferModel>(
                data.model()->name(), number->name(), {.value = number->value()}));
    return all;
}

TEST(OfferChainTest, whateverHappensOneOfferRunsOrIsPlanned) {
    Random chance(chanceSeed());
    Chain chain;
    // The longest pause the table above knows, after two refused rounds.
    constexpr int64_t longestPause = 14 * Chain::day;
    std::vector<UDModifications> otherDevice;
    // Counts in seconds, though called days. Setting the clock and the steps with another device
    // don't add to it, so the loop runs for more rounds than the time alone would give.
    for (int64_t days = 0; days < 10'000 * Chain::day;) {
        auto offer = Chain::present().at(0);
        std::string what;
        switch (chance.range(0, 12)) {
        case 0: { // the clock is set
            what = "clock";
            // Forwards or backwards, and often much farther than the longest pause, so plans and
            // ends of offers can suddenly lie far off.
            int64_t jump = (chance.range(0, 2) ? 1 : -1) * Chain::day * chance.range(1, 400);
            DateTimeProvider::setUtcNow(TimeUtils::unixTimeStamp2DateTime(Chain::now() + jump));
            break;
        }
        case 1:
            what = "closed for weeks";
            chain.pass(Chain::day * chance.range(1, 40));
            // A flat 20 days whatever was drawn; the sum just has to bring the loop to its end.
            days += 20 * Chain::day;
            break;
        case 2:
            what = "another device";
            // Some of the changes are dropped at random, so the data may arrive as a mixture of
            // old and new.
            for (auto& changes : otherDevice)
                if (chance.range(0, 2)) Chain::player().applyUDModifications(changes);
            otherDevice.clear();
            break;
        case 3:
            // Just remembers the data as they are now. They are applied in a later round, when the
            // chain has moved on.
            for (auto& one : Chain::models().getModels<OfferModel>())
                otherDevice.push_back(copyOf(*one->offerUserData()));
            break;
        default: {
            what = "a day";
            auto state = Chain::offers()->getOfferState(offer);
            std::vector<std::string> bought;
            for (auto& product : offer->currentOfferProducts())
                if (!chance.range(0, 3)) bought.push_back(product->productName);
            if (state == Chain::State::shouldBeStarted || state == Chain::State::active)
                chain.show(offer, bought);
            // From 1728 seconds to two days, so that steps end within an offer's time as well as
            // beyond it.
            int64_t pause = Chain::day * chance.range(1, 100) / 50;
            chain.pass(pause);
            days += pause;
        }
        }
        if (chance.range(0, 2))
            chain.restart();
        else
            Chain::offers()->initOffers();
        auto present = Chain::present();
        ASSERT_EQ(present.size(), 1) << what << " on day " << days / Chain::day;
        auto data = present[0]->offerUserData();
        // After the clock was set back, a plan made before could lie hundreds of days away. It has
        // to be drawn in to the longest pause, and likewise a running offer may not last longer
        // than its duration from now. For an offer that doesn't run the second check compares zero
        // and holds.
        ASSERT_LE(data->nextStartTime(), Chain::now() + longestPause) << what;
        bool isRunning = Chain::offers()->getOfferState(present[0]) == Chain::State::active;
        ASSERT_LE(isRunning ? data->expirationTime() : 0, Chain::now() + present[0]->duration) << what;
    }
}

}
