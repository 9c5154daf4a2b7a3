// What is true of all live events: when they run, how they end, and what doesn't disturb them.
#include "core/eventbus/GameEvents.h"
#include "core/ports/INotificationManager.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/Events.h"
#include "level/session/IGameSceneLoader.h"
#include "live/events/bar/JuiceBar.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventSummaryPopup.h"
#include "live/events/skyrace/SkyRaceController.h"
#include "lobby/life/IslandCast.h"
#include "lobby/scenarios/Visit.h"
#include "shop/offers/OfferManager.h"
#include "tests/live/events/StallPlay.h"

namespace game {

// Plays the whole game through live events on given dates and checks which runs are active, which
// windows come and what gold is paid. Each test starts a StallPlay on the fixture's folder, moves
// the clock with DateTimeProvider::setNow and lets engine time pass so that the managers can
// react. The folder outlives a game, so a second StallPlay on it is a restart by the same player.
// The earlier one must be gone by then, as managers are reached through D::i, hence the inner
// blocks. Between starts the parameters in the folder can be rewritten.
class EventFrameTest : public testing::Test {
protected:
    // The games are locals of the test bodies and are gone before the fixture is destroyed, so
    // nothing runs in the folder any more when it is removed.
    ~EventFrameTest() override { std::filesystem::remove_all(folder); }

    // From the next start on.
    void changeParameters(const std::function<void(JSONNode&)>& change) const {
        auto file = folder / GameParameters::filename;
        // A file that can't be read counts as an empty object. Then setWindow finds no row and
        // changes nothing, so a game has to run in the folder first.
        JSONNode parameters = JSONNode::parse(Files::read(file).value_or("{}"));
        change(parameters);
        Files::replace(file, parameters.toString());
    }
    // Finds the row by its name and its present start, as an event may have several rows. After a
    // change of the start, the next call must pass the new one, or no row matches and nothing
    // happens.
    void setWindow(const char* event, const char* start, const char* from, const char* until) const {
        changeParameters([&](JSONNode& parameters) {
            for (auto& row : parameters["singlePlayerEventsCalendar"]["events"].childs())
                if (row["name"].value() == event && row["start"].value() == start) {
                    row["start"] = from;
                    row["end"] = until;
                }
        });
    }

    // The process id keeps test processes that run side by side apart. Tests within one process
    // share the path and rely on the destructor to leave nothing behind for the next one.
    const std::filesystem::path folder = testing::TempDir() + "frame-" + std::to_string(getpid());
};

TEST_F(EventFrameTest, somethingGoesOnAtAnyTimeForEachPlayerWhoIsFarEnough) {
    StallPlay play(folder, "2027-02-03 12:00");
    auto events = D::i<SinglePlayerEventManager>();
    constexpr int levels = 90;
    auto isFor = [&](const Ref<BaseSinglePlayerEvent>& event, int level) {
        // Both ends count: the player must be past the level from which the event is shown and
        // still have enough levels ahead. At level 78 of 90 there are 91 - 78 = 13 left, so an
        // event that needs 14 is not for this player.
        return level > event->levelShowFrom && levels + 1 - level >= event->levelsTillEnd;
    };
    // The calendar is asked for every hour of a year without playing it. Half past keeps the
    // samples away from full hours, where one window ends and the next begins.
    for (DateTime time = at("2027-01-01 00:30"); time < at("2028-01-01 00:30");
         time += std::chrono::hours(1)) {
        auto active = events->calendar().getActiveEvents(time);
        for (int level = 20; level <= 78; ++level) {
            bool isAnything = std::ranges::any_of(active, [&](auto& one) {
                auto event = events->getEventByName(one.first);
                // Only the group "week" counts. An event of another group that happens to run at
                // the time must not hide a gap in it.
                return event && event->group == "week" && isFor(event, level);
            });
            ASSERT_TRUE(isAnything) << toText(time) << ", level " << level;
        }
    }
}

// Each day of four weeks the game is started anew, once in another language.
TEST_F(EventFrameTest, eachRunBeginsAndEndsOnce) {
    StallPlay play(folder, "2027-01-04 09:00");
    auto events = D::i<SinglePlayerEventManager>();
    std::map<std::string, int> begun, ended;
    // Both subscriptions come before the first visit, so that starts and stops are counted over
    // the same stretch of time.
    subscribe<SinglePlayerEventStarted>(
        {events.get(), [&](const SinglePlayerEventStarted& event) { ++begun[event.name]; }});
    subscribe<SinglePlayerEventStopped>(
        {events.get(), [&](const SinglePlayerEventStopped& event) { ++ended[event.name]; }});
    // 28 visits, twelve hours apart, lead from 2027-01-04 11:00 to 2027-01-17 23:00. The clock is
    // computed from the fixed start each time, so the seconds played in a visit don't add up.
    for (int visit = 0; visit < 14 * 2; ++visit) {
        DateTimeProvider::setNow(at("2027-01-04 11:00") + std::chrono::hours(12 * visit));
        play.visit();
        Visit::instance()->begin();
        play.windows(4);
        // Events of one group share their place, so at most one of them may be active after any
        // visit.
        for (auto& group : events->groups())
            EXPECT_LE(std::ranges::count_if(group->events, [](auto& one) { return one->isActive(); }), 1)
                << group->groupPrefPrefix;
    }
    EXPECT_GE(begun["streak"], 1);
    EXPECT_GE(begun["collect"], 1);
    for (auto& [name, times] : begun) {
        // The visits span 27 * 12 = 324 hours. With a new run every 80 hours there is room for
        // starts at 0, 80, 160, 240 and 320, which makes five.
        EXPECT_LE(times, 5) << name; // the pig has a new run after three days and eight hours
        // The difference of one allows for a run that is still going on after the last visit, or
        // one that had begun before the counting did.
        EXPECT_LE(std::abs(times - ended[name]), 1) << name;
    }
}

TEST_F(EventFrameTest, oneThatEndsInALevelWaitsForTheIslandWithItsRewards) {
    StallPlay play(folder, "2027-02-07 12:00"); // a Sunday
    auto stall = play.stall();
    ASSERT_TRUE(stall->isActive());
    // Clears away the windows that come at the start, so that they don't mix with those at the end
    // of the run.
    play.windows(15);
    play.bring(2000);
    play.fillOrders(3);
    ASSERT_TRUE(stall->needToReward());
    // Gold and stock are read after the orders were paid and before the level, so that any later
    // change comes from the end of the run.
    int before = play.gold(), stock = stall->collectedData()[0].collected;
    D::i<IGameSceneLoader>()->loadLevel(D::i<IGameSceneLoader>()->nextLevel());
    play.engine.seconds(6);
    DateTimeProvider::setNow(at("2027-02-08 10:01"));
    // The run ends at 10:00 and it is now 10:01. The handlers are called by hand, so the end
    // surely falls within the level, whenever the timer would have looked at the clock.
    stall->timer()->timeOutEvent().raise(stall->timer().get());
    play.engine.seconds(1);
    EXPECT_TRUE(stall->isFinished());
    EXPECT_TRUE(stall->isActive()) << "there is something to give";
    // Blocks gathered in the level would be added to the stock by the win. The run is over, so the
    // stock must stay as it was.
    stall->temporaryCollectedData["redBlock"] = 30;
    notify(LevelWon{});
    EXPECT_EQ(stall->collectedData()[0].collected, stock) << "the level no longer counts";
    EXPECT_EQ(play.gold(), before);

    // The island pays the reward of 30. Gold had to be unchanged until here, which shows that the
    // reward was kept for the island and not given in the level.
    SceneLoaderManager::instance()->loadScene("Lobby");
    auto windows = play.windows(30);
    EXPECT_GE(play.gold(), before + 30);
    // A visit has a limited number of windows that come unasked. Two more are allowed, and both
    // lists are joined, because the summary may come in either stretch.
    Visit::instance()->allow(2); // the parcel comes first
    std::ranges::copy(play.windows(30), std::back_inserter(windows));
    EXPECT_TRUE(std::ranges::count(windows, "SouvenirsSummary")) << testing::PrintToString(windows);
    EXPECT_FALSE(stall->isActive());
    EXPECT_TRUE(play.event("streak")->isActive()) << "the next one of its group";
}

// The first game fills the orders and goes away with the reward still open. The second finds the
// run long over, pays its 30 gold and shows the summary before anything else.
TEST_F(EventFrameTest, afterWeeksThePlayerGetsWhatWasReachedAndNoMoreThanTwoWindowsAVisit) {
    int gold = 0;
    {
        StallPlay play(folder, "2027-02-05 12:00");
        play.windows(12);
        play.bring(2000);
        play.fillOrders(3);
        gold = play.gold();
        play.engine.seconds(2);
    }
    StallPlay play(folder, "2027-03-04 12:00", 0); // another run would have begun
    auto first = play.windows(25);
    EXPECT_EQ(play.gold(), gold + 30);
    // The window of the gift isn't one of those that are limited to two. It is taken out of the
    // list wherever it stands, and what remains must be exactly two.
    std::erase(first, "Souvenirs"); // with the gift that was earned
    EXPECT_EQ(first.size(), 2u) << testing::PrintToString(first);
    EXPECT_EQ(first.at(0), "SouvenirsSummary");
}

TEST_F(EventFrameTest, newPlayersSeeNoWindowUnaskedAndThenOneAVisit) {
    for (auto [wonLevels, windows] : {std::pair(2, 0), {9, 1}}) {
        // Without this the second pass would load the player of the first, who has already won
        // levels and seen windows.
        std::filesystem::remove_all(folder);
        StallPlay play(folder, "2027-02-05 12:00", wonLevels);
        // At level 2 the stall would otherwise be held back by its own condition. It must be
        // active here, so that an empty list means a window was withheld and not that there was
        // nothing to tell.
        play.stall()->levelShowFrom = 0;
        play.visit();
        EXPECT_TRUE(play.stall()->isActive());
        EXPECT_EQ(play.windows(12).size(), size_t(windows)) << wonLevels;
    }
}

// Players set the clock ahead for lives. All that begins meanwhile ends in time after they are back, however often the game is
// started until then.
TEST_F(EventFrameTest, aClockThatWasAheadLeavesNothingThatNeverEnds) {
    // The length of each run is taken while the clock is ahead, as some may end at another time
    // than the one asked for. It is measured from a fixed 12:00 and thus includes the few seconds
    // played before the activation.
    std::map<std::string, DateTime::duration> lengths;
    auto chain = [] { return D::i<OfferManager>()->getOffer("barrel"); };
    {
        StallPlay play(folder, "2028-02-04 12:00", 60, true);
        for (auto& event : D::i<SinglePlayerEventManager>()->events())
            D::i<SinglePlayerEventManager>()->debugActivateEvent(event, DateTimeProvider::now() +
                                                                            std::chrono::days(2));
        play.engine.seconds(2);
        D::i<SkyRaceController>()->join();
        // Takes orders until a negative result says that no further one can begin, so that running
        // orders go through the change of the clock too.
        while (play.stall()->activateNewOrder() >= 0) {
        }
        D::i<OfferManager>()->planInsteadOfAll(chain());
        D::i<OfferManager>()->onOfferBecameActive(chain());
        play.engine.seconds(2);
        for (auto& event : D::i<SinglePlayerEventManager>()->events())
            lengths[event->name()] = event->endDateTime() - at("2028-02-04 12:00");
    }
    std::map<std::string, std::string> before;
    for (const char* day : {"2027-02-10 12:00", "2027-02-11 12:00"}) {
        SCOPED_TRACE(day);
        StallPlay play(folder, day, 0, true);
        std::map<std::string, std::string> ends;
        for (auto& event : D::i<SinglePlayerEventManager>()->events()) {
            if (!event->isActive()) continue;
            // A run of two days that began in 2028 may end on 2027-02-12 at about 12:00 at the
            // latest when the player is back on 2027-02-10. If the stored end were kept, it would
            // last another year.
            EXPECT_LE(event->endDateTime(), at(day) + lengths[event->name()] + std::chrono::minutes(1))
                << event->name();
            ends[event->name()] = toText(event->endDateTime());
        }
        // The loop skips events that aren't active, so it would also pass if the restart had
        // dropped them all. This makes sure that enough were compared.
        EXPECT_GT(ends.size(), 8u);
        // The stored progress of the opponents and the end of the offer join the map under names
        // of their own, so that the comparison of the two days covers them as well.
        ends["the race"] = D::i<IPersistentPrefs>()->getString("skyRaceOpponentsProgress", "");
        ends["the offer"] = Text::toText(chain()->offerUserData()->expirationTime());
        EXPECT_LE(chain()->offerUserData()->expirationTime(),
                  TimeUtils::getUnixTimeStamp() + chain()->duration);
        if (!before.empty()) {
            // The limit above moves along with the day and would also hold if each start gave the
            // full length anew. Only equal ends on both days show that the second start left them
            // alone.
            EXPECT_EQ(ends, before);
        }
        before = ends;
        play.engine.seconds(1);
    }
}

// Also while the game is open.
TEST_F(EventFrameTest, whoSetsTheClockBackSeesTheRightTimesAtOnce) {
    StallPlay play(folder, "2028-02-04 12:00", 24, true);
    auto offers = D::i<OfferManager>();
    auto offer = offers->getOffer("barrel");
    offers->planInsteadOfAll(offer);
    offers->onOfferBecameActive(offer);
    ASSERT_TRUE(play.stall()->isActive());
    DateTimeProvider::setNow(at("2027-02-04 12:00"));
    play.engine.seconds(1);
    // The offer began in 2028 and may now have at most its full duration left. An end that was
    // kept as a date would be about a year away.
    EXPECT_LE(offers->getOfferTimer(offer)->timeToStop(), double(offer->duration));
    ASSERT_TRUE(play.stall()->isActive());
    // The stall runs from Thursday 10:00 to Monday 10:00, which is four days. The new time is two
    // hours after such a start, so more than four days left would mean that the old end still
    // counts.
    EXPECT_LE(play.stall()->timer()->timeToStop(), 4 * 24 * 3600);
}

// They are short, and who was away for a quarter of an hour begins no new visit.
TEST_F(EventFrameTest, goldenHoursThatBeginInTheBackgroundRunAtOnce) {
    // The golden hours begin at 17:00. From 16:50, fifteen minutes in the background lead to
    // 17:05, so they begin while the game is paused.
    StallPlay play(folder, "2027-02-03 16:50", 36);
    auto golden = play.event("luckyHours");
    ASSERT_FALSE(golden->isActive());
    play.engine.pause();
    play.engine.resume(15 * 60);
    play.engine.seconds(1);
    EXPECT_TRUE(golden->isActive());
}

// The next level is won with double gold, and no window has come between.
TEST_F(EventFrameTest, goldenHoursBeginWhileThePlayerStandsOnTheIsland) {
    StallPlay play(folder, "2027-02-03 16:59", 36);
    // All windows that are due come now. What comes after the clock is moved can then only belong
    // to the golden hours.
    play.windows(20);
    auto golden = play.event("luckyHours");
    ASSERT_FALSE(golden->isActive());
    // No unasked window is left for this visit. The event must therefore begin by itself and not
    // wait for the window that tells of it.
    Visit::instance()->allow(0);
    DateTimeProvider::setNow(at("2027-02-03 17:00"));
    EXPECT_EQ(play.windows(3), std::vector<std::string>());
    EXPECT_TRUE(golden->isReallyActivated());
}

// Also before a pig whose time is nearly up: there will be another one.
TEST_F(EventFrameTest, goldenHoursAreToldBeforeWhatGoesOnForDays) {
    StallPlay play(folder, "2027-02-03 17:30", 36); // a Wednesday
    play.windows(12);
    // Makes the window of the pig due again, so that it competes with the golden hours for the
    // first place.
    play.event("piggyBank")->setIntUserDataValue("startPopupShowed", 0);
    // Saturday, 21 minutes after golden hours have begun. The order of the list matters: the
    // window of the short event has to stand before that of the pig.
    DateTimeProvider::setNow(at("2027-02-06 17:21"));
    Visit::instance()->begin();
    SceneLoaderManager::instance()->loadScene("Lobby");
    EXPECT_EQ(play.windows(12), (std::vector<std::string>{"DailyBonus", "GoldenHours", "PiggyBankTutor"}));
}

// Between two tasks of the story the Captain is away, who has a word to say about each of them.
TEST_F(EventFrameTest, whoIsAwayHoldsNothingUp) {
    StallPlay play(folder, "2027-03-03 12:00", 79);
    auto bar = play.event("juiceBar");
    ASSERT_TRUE(bar->isActive());
    // The case needs somebody to be absent. If all were here, the windows would come anyway and
    // the test would show nothing.
    ASSERT_FALSE(IslandCast::areAllHereFor(JuiceBar::endFail));
    EXPECT_TRUE(std::ranges::count(play.windows(15), "JuiceBar"));
    bar->setLevelsProgress(1);
    DateTimeProvider::setNow(at("2027-03-04 12:00"));
    play.engine.seconds(2);
    // The bar ends overnight, and a new visit allows windows again. Its summary has to come
    // although its speakers are away, as the sky race can only follow once the bar is no longer
    // active.
    Visit::instance()->begin();
    EXPECT_TRUE(std::ranges::count(play.windows(15), "JuiceBarSummary"));
    EXPECT_FALSE(bar->isActive());
    EXPECT_TRUE(play.event("skyRace")->isActive());
}

TEST_F(EventFrameTest, whereNoWindowComesUnaskedARunEndsWithoutIt) {
    StallPlay play(folder, "2027-02-05 12:00");
    auto stall = play.stall();
    ASSERT_TRUE(stall->isActive());
    play.windows(12);
    play.bring(2000);
    play.fillOrders(3);
    int gold = play.gold();
    // Changed in the running game and only after the orders were filled, so the run has a reward
    // to give but no summary to give it with.
    D::i<GameParameters>()->change("popups", JSONNode("noPopups"));
    DateTimeProvider::setNow(at("2027-02-08 12:00"));
    play.engine.seconds(2);
    // The list must match exactly: the gift is still shown, the summary isn't. The gold and the
    // end of the run must not depend on that summary.
    EXPECT_EQ(play.windows(15), std::vector<std::string>{"Souvenirs"}) << "what was earned";
    EXPECT_EQ(play.gold(), gold + 30);
    EXPECT_FALSE(stall->isActive());
}

// After a talk nothing comes unasked, and some players have one in each visit.
TEST_F(EventFrameTest, aSummaryThatNeverFindsItsTurnHoldsNothingUp) {
    StallPlay play(folder, "2027-02-05 12:00");
    auto stall = play.stall();
    play.windows(12);
    play.bring(2000);
    play.fillOrders(3);
    for (int visit = 0; visit < 3; ++visit) {
        DateTimeProvider::setNow(at("2027-02-08 12:00") + std::chrono::days(visit));
        // Each of the three visits starts with no unasked window left, so the summary never gets a
        // turn. The run has to be over after the third one, whichever of them ended it.
        Visit::instance()->allow(0);
        SceneLoaderManager::instance()->loadScene("Lobby");
        auto windows = play.windows(15);
        EXPECT_FALSE(std::ranges::count(windows, "SouvenirsSummary")) << testing::PrintToString(windows);
    }
    EXPECT_FALSE(stall->isActive());
    EXPECT_TRUE(play.event("streak")->isActive()) << "the next one of its group";
}

TEST_F(EventFrameTest, oneThatLacksSomethingStaysAwayAndTheOthersGoOn) {
    StallPlay play(folder, "2027-02-03 12:00"); // a Wednesday
    auto stall = play.stall();
    auto tailwind = play.event("streak");
    ASSERT_TRUE(tailwind->isActive());
    // The second reward names a product that doesn't exist, which makes the stall not ready. The
    // real name is kept, to be put back later.
    auto reward = std::exchange(stall->subRewards[1].productName, "nothing_like_it");
    play.windows(10);
    DateTimeProvider::setNow(at("2027-02-05 12:00"));
    // On Friday the stall's window is open, and the end of the tailwind makes room in the group.
    // The stall is next but can't begin, and it must say why in its log.
    tailwind->timer()->timeOutEvent().raise(tailwind->timer().get());
    play.windows(10);
    EXPECT_FALSE(tailwind->isActive());
    EXPECT_FALSE(stall->isActive());
    EXPECT_FALSE(stall->whyIsNotReadyLog().empty());
    EXPECT_TRUE(play.event("piggyBank")->isActive());
    stall->subRewards[1].productName = reward; // it has arrived
    // Opening the lobby once more is enough for the stall to be tried again. No restart is needed.
    play.visit();
    EXPECT_TRUE(stall->isActive());
}

TEST_F(EventFrameTest, whatHasBegunGoesOnThoughItsParametersAreChanged) {
    std::map<std::string, int> levels;
    // Gives the active events with their progress. A run that was dropped, added or begun anew
    // thus shows up as a difference between two such maps.
    auto running = [] {
        std::map<std::string, int> running;
        for (auto& event : D::i<SinglePlayerEventManager>()->events())
            if (event->isActive()) running[event->name()] = event->levelsProgress();
        return running;
    };
    {
        StallPlay play(folder, "2027-02-05 12:00", 60);
        auto events = D::i<SinglePlayerEventManager>();
        for (auto& event : events->events())
            if (event->name() != "cascade") // comes once the Captain's first list is over
                events->debugActivateEvent(event, at("2027-02-08 10:00"));
        play.engine.seconds(2);
        // A run begun anew would have progress 0 like an untouched one. These four get 1, so that
        // a restart of theirs can't go unnoticed.
        for (auto* name : {"collect", "streak", "puzzle", "buoys"}) play.event(name)->setLevelsProgress(1);
        levels = running();
        play.engine.seconds(1);
    }
    EXPECT_GT(levels.size(), 10u);
    // Replaces all parameters of each running event. Its level is now 85 while the player has won
    // 60, so none of them could begin again, and what is active after the restart must have been
    // carried on.
    changeParameters([&](JSONNode& parameters) {
        for (auto& [name, level] : levels)
            parameters[name] = JSONNode::parse(R"({"levelShowFrom": 85, "questShowFrom": "none"})");
    });
    StallPlay play(folder, "2027-02-06 12:00", 0);
    EXPECT_EQ(running(), levels);
}

TEST_F(EventFrameTest, whoeverMovesTheEndOfAnEventMovesThatOfItsRun) {
    // The first number of such a time counts days within the calendar: 10 is 2027-02-04, so 14 is
    // 2027-02-08 and 16 is 2027-02-10.
    constexpr const char* thursday = "10 10:00:00"; // 2027-02-04
    {
        StallPlay play(folder, "2027-02-05 12:00");
        ASSERT_EQ(play.stall()->endDateTime(), at("2027-02-08 10:00"));
        play.stall()->setLevelsProgress(2);
        play.engine.seconds(1);
    }
    // The end moves from day 14 to day 16. At 12:00 on day 14 the old end is two hours past, yet
    // the run goes on until 2027-02-10 10:00 with its progress of 2.
    setWindow("collect", thursday, thursday, "16 10:00:00");
    {
        StallPlay play(folder, "2027-02-08 12:00", 0);
        EXPECT_TRUE(play.stall()->isActive());
        EXPECT_FALSE(play.stall()->isFinished());
        EXPECT_EQ(play.stall()->endDateTime(), at("2027-02-10 10:00"));
        EXPECT_EQ(play.stall()->levelsProgress(), 2);
    }
    // The end goes back to day 14 at 10:00. At 13:00 that is past, so the run is now over.
    setWindow("collect", thursday, thursday, "14 10:00:00");
    {
        StallPlay play(folder, "2027-02-08 13:00", 0);
        play.windows(20);
        EXPECT_FALSE(play.stall()->isActive());
    }
    // The window is open again until day 16, but the run was ended in the start before. A longer
    // window carries on a running event and doesn't give a finished one a second time.
    setWindow("collect", thursday, thursday, "16 10:00:00");
    StallPlay play(folder, "2027-02-08 14:00", 0);
    EXPECT_FALSE(play.stall()->isActive()) << "the player has had it";
}

TEST_F(EventFrameTest, exchangedTimesOfAnEventCountNoLongerThanUntilTheyAreRight) {
    constexpr const char *from = "12 17:00:00", *until = "12 22:00:00"; // on 2027-02-06
    {
        StallPlay play(folder, "2027-02-05 12:00", 60);
        play.engine.seconds(1);
    }
    // The row now starts at 22:00 and ends at 17:00 of the same day. At 23:00 that start has
    // passed, and the event is active though its end lies before its start.
    setWindow("luckyHours", from, until, from);
    {
        StallPlay play(folder, "2027-02-06 23:00", 0);
        EXPECT_TRUE(play.event("luckyHours")->isActive());
        play.engine.seconds(1);
    }
    // The row is found by its exchanged start of 22:00 and gets the right times back. Its end is
    // then 14 hours past at the next start, so the run that came from the wrong times has to stop.
    setWindow("luckyHours", until, from, until);
    StallPlay play(folder, "2027-02-07 12:00", 0);
    play.windows(4);
    EXPECT_FALSE(play.event("luckyHours")->isActive());
}

// The server has taken a product out while the game runs.
TEST_F(EventFrameTest, aRewardWithoutItsProductWaits) {
    for (auto* name : {"collect", "puzzle", "cascadeFirst"}) {
        SCOPED_TRACE(name);
        std::filesystem::remove_all(folder);
        StallPlay play(folder, "2027-02-05 12:00", 60);
        auto event = play.event<SinglePlayerEventWithSubTargets>(name);
        // A run that the calendar has begun is ended first, so that each of the three events is
        // tested on a run with the same known end.
        D::i<SinglePlayerEventManager>()->tryDeactivateEvent(event);
        D::i<SinglePlayerEventManager>()->debugActivateEvent(event, at("2027-02-06 12:00"));
        play.windows(6);
        auto product = std::exchange(event->subRewards[0].productName, "nothing_like_it");
        // Reaches exactly the first threshold, so one reward is due, and it is the one whose
        // product is gone.
        event->setLevelsProgress(event->subRewards[0].levelProgress);
        play.visit();
        play.windows(6);
        // Even the end of the run must not drop the reward: the event stays active, and -1 shows
        // that no level has been marked as rewarded.
        event->timer()->timeOutEvent().raise(event->timer().get());
        play.visit();
        play.windows(10);
        EXPECT_TRUE(event->isActive());
        EXPECT_EQ(event->lastRewardedLevel(), -1);
        event->subRewards[0].productName = product; // it's there again
        // With the product back, opening the island gives the reward. Only then is the level
        // marked and the event allowed to end.
        SceneLoaderManager::instance()->loadScene("Lobby");
        play.windows(20);
        EXPECT_FALSE(event->isActive());
        EXPECT_EQ(event->lastRewardedLevel(), event->subRewards[0].levelProgress);
    }
}

TEST_F(EventFrameTest, aWindowThatOnlyTellsOfAnEventIsGoneOnceItsButtonWasPressed) {
    StallPlay play(folder, "2027-02-05 12:00");
    auto popups = PopupManager::instance();
    for (const char* name : {"battlePass", "puzzle", "collect", "piggyBank"}) {
        auto event = play.event(name);
        D::i<SinglePlayerEventManager>()->debugActivateEvent(event,
                                                             DateTimeProvider::now() + std::chrono::days(1));
        play.windows(12);
        // Opened directly, as the window may already have come and been closed in the seconds
        // before.
        event->openEventPopup(event->startEventPopupName);
        play.engine.seconds(1.5);
        ASSERT_TRUE(popups->activePopup()) << name;
        Input::simulate().tap(popups->activePopup()->node()->at("Panel/Play"));
        play.engine.seconds(1.5);
        EXPECT_TRUE(popups->activePopup()) << name;
        // The button leads to another window. A count of one shows that the first was closed and
        // isn't lying beneath it.
        EXPECT_EQ(popups->popupCount(), 1) << name;
        popups->closeActivePopup();
        play.engine.seconds(1);
    }
}

// Who hasn't got the juice bar yet has the tailwind in its place.
TEST_F(EventFrameTest, aSummaryNamesTheDayOnlyOfARunThatThePlayerWillHave) {
    for (auto [wonLevels, day] : {std::pair(24, "Back on Monday"), {60, ""}}) {
        std::filesystem::remove_all(folder);
        StallPlay play(folder, "2027-01-26 12:00", wonLevels);
        auto tailwind = play.event("streak");
        ASSERT_TRUE(tailwind->isActive());
        play.windows(12);
        // The summary is opened by hand while the run goes on, as only its text matters here. At
        // 24 levels the tailwind has another run to name, at 60 it hasn't and the label must be
        // empty.
        tailwind->openEventPopup(tailwind->loseEventPopupName);
        play.engine.seconds(1);
        auto summary = PopupManager::instance()->activePopup().as<SinglePlayerEventSummaryPopup>();
        ASSERT_TRUE(summary);
        EXPECT_EQ(summary->backLabel->text, day) << wonLevels;
    }
}

TEST_F(EventFrameTest, afterTheLastLevelOnlyEventsWithLevelsOfTheirOwnBegin) {
    {
        // All 90 levels are won, and the next lines finish the night sky as well. Nothing is left
        // to play but the levels that events bring along.
        StallPlay play(folder, "2026-12-10 12:00", 90);
        D::i<DarkModeController>()->model().debugSet("light", 8, 1); // the last one of the night sky
        play.engine.seconds(1);
    }
    StallPlay play(folder, "2026-12-30 12:00");
    play.windows(15); // all that was begun is over
    // Golden hours are open in the calendar at this time. The exact set below proves that they
    // don't begin for a player without levels, as well as that the two others do.
    DateTimeProvider::setNow(at("2027-01-02 18:00"));
    play.visit(); // in the golden hours
    std::set<std::string> running;
    for (auto& event : D::i<SinglePlayerEventManager>()->events())
        if (event->isActive()) running.insert(event->name());
    EXPECT_EQ(running, (std::set<std::string>{"buoys", "christmas"}));
    EXPECT_FALSE(play.event<BattlePassEvent>("battlePass")->isWorthSailing()) << "no ticket is for sale";
}

TEST_F(EventFrameTest, remindersArePlannedForTheNextRun) {
    StallPlay play(folder, "2027-02-03 11:00", 40); // a Wednesday
    auto planned = D::i<INotificationManager>()->getNotification("goldenHours");
    ASSERT_TRUE(planned);
    // From 11:00 to 17:00 are six hours, or 21600 seconds. The minute of tolerance takes up the
    // time that the start of the game has used.
    EXPECT_NEAR(double(planned->delay), 6 * 3600, 60); // at 17:00
}

}
