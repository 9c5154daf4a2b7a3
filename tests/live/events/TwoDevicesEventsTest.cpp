// Each live event on two devices of one player, with a game server that answers only once the second device has begun its events.
#include "data/entities/Player.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/device/Device.h"
#include "goods/claims/PlayerWallet.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/cascade/CascadeSinglePlayerEvent.h"
#include "live/events/collect/CollectSinglePlayerEvent.h"
#include "live/events/episodes/EpisodesEvent.h"
#include "live/events/piggybank/PiggyBankController.h"
#include "live/events/skyrace/SkyRaceController.h"
#include "live/events/streak/StreakEvent.h"
#include "tests/support/EventPlay.h"
#include "tests/support/GameServer.h"
#include "tests/support/TestFolder.h"
#include "tests/support/WaitFor.h"

namespace game {

namespace {

// What a won level does for each of them.
void win(const Ref<BaseSinglePlayerEvent>& event) {
    if (auto voyage = event.as<BattlePassEvent>()) {
        // Miles count only for a player who has accepted the voyage or knows its chart, so the
        // lesson is marked as seen before the score is added.
        voyage->setTutorialShowedValue(BattlePassEvent::tutorName, true);
        voyage->addScore(5);
        voyage->completeStage();
    } else if (auto stall = event.as<CollectSinglePlayerEvent>()) {
        for (auto& element : stall->collectedData()) stall->temporaryCollectedData[element.view] = 12;
        stall->collectLevel();
    } else if (auto list = event.as<CascadeSinglePlayerEvent>()) {
        list->collectLevel({{"redBlock", 3}, {"blueBlock", 3}});
    } else if (auto feast = event.as<EpisodesEvent>()) {
        feast->onFirstMove();
        feast->onLevelWon();
    } else if (auto tailwind = event.as<StreakEvent>()) {
        // The first move has to be told before the win: it takes the kites away, and the win
        // returns them with one more.
        tailwind->onFirstMove();
        tailwind->onLevelWon();
    } else if (auto pig = event.as<PiggyBankController>()) {
        pig->addProgress(40);
    } else if (event.as<SkyRaceEvent>()) {
        D::i<SkyRaceController>()->join();
        D::i<SkyRaceController>()->setUserProgress(event->levelsProgress() + 1);
    } else {
        event->setLevelsProgress(event->levelsProgress() + 1);
    }
}

// Puts into one text what two devices must agree on, so that a failed comparison shows it
// readably. An event at progress 1 with 2 done in its run gives "1 of 2"; a stall with two kinds
// at 12 each adds " 12 12".
std::string stateOf(const Ref<BaseSinglePlayerEvent>& event) {
    std::string text = Text::format("{0} of {1}", event->levelsProgress(), event->doneInRun());
    if (auto stall = event.as<CollectSinglePlayerEvent>())
        for (auto& element : stall->collectedData()) text += Text::format(" {0}", element.collected);
    if (auto list = event.as<CascadeSinglePlayerEvent>()) text += Text::format(" {0}", list->stageProgress());
    if (auto pig = event.as<PiggyBankController>()) text += Text::format(" {0}", pig->currentProgress());
    return text;
}

}

// A device is a folder of its own, while the server belongs to the fixture and keeps what it was
// told from one Device to the next. D::i reaches the game that runs now, which is why the tests
// end one Device before they start another.
class TwoDevicesEventsTest : public testing::Test {
protected:
    using States = std::map<std::string, std::string>; // by event

    struct Device : EventPlay {
        // Activates the events so that they end some days after the given time: those begun on 1
        // February at 12:00 are over on the 4th, which the helpers that start again on the 16th
        // rely on.
        Device(const std::filesystem::path& folder, const char* time, const std::string& server, int days = 3)
            : EventPlay(folder, time, 60, false, server) {
            engine::Device::facts().online = true; // else there is no wind for the race
            auto events = D::i<SinglePlayerEventManager>();
            for (auto& event : events->events())
                if (event->name() != "cascade") // comes once the Captain's first list is over
                    events->debugActivateEvent(event, DateTimeProvider::now() + std::chrono::days(days));
            engine.seconds(2);
        }
        void winLevels(int levels) {
            for (auto& event : D::i<SinglePlayerEventManager>()->events())
                for (int i = 0; event->isActive() && i < levels; ++i) win(event);
        }
        void meet() {
            engine.pause();
            engine.resume(600);
            // A failed assertion leaves just this method, so the test would go on to its
            // comparisons with a device that isn't synced.
            ASSERT_TRUE(waitFor(engine, [] {
                return D::i<SinglePlayerEventManager>() && !Player::data()->isServerSyncInProgress() &&
                       Player::data()->isAllSent();
            }));
            for (int i = 0; i < 6; ++i) listen(0.5);
        }
        // Only active events are listed; one that has ended on one device alone therefore makes
        // the maps differ.
        static States states() {
            States states;
            for (auto& event : D::i<SinglePlayerEventManager>()->events())
                if (event->isActive()) states[event->name()] = stateOf(event);
            return states;
        }
    };
    // The braces build the Device right in the caller's variable, so the running game is neither
    // copied nor moved; an explicit constructor would forbid this form.
    Device start(const char* device, const char* time) { return {folder.path / device, time, server.url()}; }
    // The server answers only after it has begun its events.
    Device startOffline(const char* device, const char* time) {
        // The fault is set before the game starts, so the device begins its events without a word
        // of the other; it stays until meet clears it.
        server.fault = GameServer::Fault::ErrorStatus;
        return start(device, time);
    }
    void meet(Device& device) {
        server.fault = GameServer::Fault::None;
        device.meet();
    }
    using Goods = std::map<std::string, int>;
    static Goods goods() {
        Goods goods;
        for (auto* name : {"gold", "boostHammer", "boostSwapElements", "boostCross", "horn", "amuletMoves",
                           "amuletBomb", "perch", "parrot"})
            goods[name] = PlayerWallet::of(name)->value();
        return goods;
    }
    // After the end of all events that were played on one device.
    Goods goodsAfter(int levels) {
        const auto own = folder.path / "alone";
        // This Device lives only for the one statement, so it has ended before the next one opens
        // the same folder 15 days later.
        Device(own, "2027-02-01 12:00", "").winLevels(levels);
        Device alone(own, "2027-02-16 12:00", "");
        alone.windows(30);
        return goods();
    }
    // Another one begins the next runs, and wins levels in them, before the game server tells it of the first.
    Goods goodsOnOtherDevice(int levels, int levelsSince) {
        {
            auto tablet = start("tablet", "2027-02-01 12:00");
            meet(tablet);
        }
        {
            auto phone = start("phone", "2027-02-01 13:00");
            phone.winLevels(levels);
            meet(phone);
        }
        // The runs of the 1st are over by now, and the tablet begins the next ones on its own
        // before it hears what the phone did in the old.
        auto tablet = startOffline("tablet", "2027-02-16 12:00");
        tablet.winLevels(levelsSince);
        auto present = tablet.states();
        meet(tablet);
        // A run with levels of its own must not give way to the older one that the server tells
        // of; without such levels the states aren't compared.
        if (levelsSince) {
            EXPECT_EQ(tablet.states(), present);
        }
        tablet.windows(30);
        return goods();
    }
    States statesAfter(int levels) { // on one device
        // The number in the folder's name keeps statesAfter(2) and statesAfter(1) of one test
        // apart; else the second would continue the first.
        Device alone(folder.path / ("alone" + std::to_string(levels)), "2027-02-05 12:00", "");
        alone.winLevels(levels);
        return alone.states();
    }

    TestFolder folder{"events-of-two"};
    GameServer server;
};

TEST_F(TwoDevicesEventsTest, eachGoesOnWithWhatTheOtherHasReached) {
    auto both = statesAfter(2);
    // Guards against two nearly empty maps that would compare as equal.
    EXPECT_GT(both.size(), 10u);
    {
        auto phone = start("phone", "2027-02-05 12:00");
        phone.winLevels(1);
        meet(phone);
    }
    {
        auto tablet = startOffline("tablet", "2027-02-05 18:00");
        // Meeting before the win makes the tablet's level count on top of the phone's one.
        meet(tablet);
        tablet.winLevels(1);
        EXPECT_EQ(tablet.states(), both);
        meet(tablet);
    }
    auto phone = start("phone", "2027-02-05 22:00");
    meet(phone);
    EXPECT_EQ(phone.states(), both);
}

// What is written meanwhile waits for its end: runs that begin, or the texts of an older game that become shorter.
TEST_F(TwoDevicesEventsTest, whatTheOtherHasReachedStaysThoughATalkRunsAsItComes) {
    States reached;
    {
        auto phone = start("phone", "2027-02-05 12:00");
        phone.winLevels(1);
        meet(phone);
        reached = phone.states();
    }
    auto tablet = startOffline("tablet", "2027-02-05 18:00");
    Lock talk = D::i<DelayedChanges>()->lock();
    auto prefs = D::i<IPersistentPrefs>();
    // These writes wait for the end of the talk and hold the progress from before the meeting. If
    // they simply won when the lock is released, what came from the server would be lost, which
    // the second comparison would show.
    for (auto& event : D::i<SinglePlayerEventManager>()->events())
        prefs->setString(event->progressPref(), prefs->getString(event->progressPref(), "") + " ");
    meet(tablet);
    EXPECT_EQ(tablet.states(), reached);
    talk.release();
    EXPECT_EQ(tablet.states(), reached);
}

TEST_F(TwoDevicesEventsTest, whatBothHaveReachedAloneAddsUpWhereItCan) {
    auto both = statesAfter(2);
    // The listed events don't add up, so two devices with one level each are expected to stand
    // where a single device with one level does.
    for (auto& [event, state] : statesAfter(1)) // the same levels, or levels in a row
        if (std::set<std::string>{"buoys", "treasureMap", "puzzle", "christmas", "halloween", "streak",
                                  "luckyHours"}
                .contains(event))
            both[event] = state;
    for (const char* device : {"phone", "tablet"}) {
        auto played = startOffline(device, "2027-02-05 12:00");
        played.winLevels(1);
        played.engine.seconds(2);
    }
    auto statesOf = [&](const char* device) {
        auto played = start(device, "2027-02-05 18:00");
        meet(played);
        while (D::i<BattlePassEvent>()->completeStage()) { // the chart would let the boat sail
        }
        return played.states();
    };
    statesOf("phone"); // which tells the server, and hears of the tablet only the next time
    EXPECT_EQ(statesOf("tablet"), both);
    EXPECT_EQ(statesOf("phone"), both);
}

TEST_F(TwoDevicesEventsTest, whoWasLastThereInAnEarlierRunComesToThePresentOne) {
    {
        auto tablet = start("tablet", "2027-02-01 12:00");
        tablet.winLevels(1);
        meet(tablet);
    }
    States present;
    {
        auto phone = start("phone", "2027-02-01 13:00");
        meet(phone);
        // Goes through a copy, so that a deactivation that changes the manager's list can't
        // disturb the loop.
        for (auto& event : std::vector(D::i<SinglePlayerEventManager>()->events()))
            D::i<SinglePlayerEventManager>()->tryDeactivateEvent(event);
    }
    {
        auto phone = start("phone", "2027-02-05 12:00");
        phone.winLevels(2);
        meet(phone);
        present = phone.states();
    }
    auto tablet = startOffline("tablet", "2027-02-05 18:00");
    tablet.windows(3);
    meet(tablet);
    EXPECT_EQ(tablet.states(), present);
}

TEST_F(TwoDevicesEventsTest, whatOneHasEarnedIsPaidThoughTheOtherHasBegunTheNextRun) {
    EXPECT_EQ(goodsOnOtherDevice(6, 0), goodsAfter(6));
}

TEST_F(TwoDevicesEventsTest, whatOneHasEarnedIsPaidThoughTheOtherHasPlayedInTheNextRun) {
    // The level of the new run must pay into none of the counted goods, hence the sums are still
    // expected to be equal.
    EXPECT_EQ(goodsOnOtherDevice(6, 1), goodsAfter(6));
}

}
