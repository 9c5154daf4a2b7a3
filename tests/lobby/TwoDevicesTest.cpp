/*
 * Plays two devices of one player against each other: a change is applied as a local one or as one
 * from the server, and modificationsFromServerSynced is raised after a server change so that the
 * island shows the result. What is checked is which state wins, that bought looks of both sides
 * are kept, and that things, tiles and reminders follow.
 */
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "lobby/objects/IsoSaveManager.h"
#include "tests/lobby/IslandTest.h"
#include "tests/support/PlannedReminder.h"

namespace game {

// The same player restores the island on two devices.
class TwoDevicesTest : public IslandTest {
protected:
    struct Hut {
        std::string state;
        std::vector<std::string> bought;
        int64_t time;
    };
    // The single quotes around the JSON are part of the value, as in the literals of the letter
    // box test.
    static std::string textOf(const Hut& hut) {
        JSONClass data;
        data["stName"] = hut.state;
        JSONArray bought;
        for (auto& one : hut.bought) bought.add(one);
        data["stNameBought"] = bought;
        return "'" + data.toString() + "'";
    }
    static void apply(const Hut& hut, bool isFromServer) {
        auto change = UDModification::createStringUDModification<IsoModel>("hut", "data", textOf(hut));
        // Goes together with timestampFromModification below: the times of the cases are to be
        // compared, not the moments at which the test applies them.
        change->applyTime = hut.time;
        auto userData = Player::data();
        userData->applyUDModifications({change},
                                       {.serverSync = isFromServer, .timestampFromModification = true});
        // Raised after the data has been applied, so that whoever listens reads the joined result.
        if (isFromServer) userData->modificationsFromServerSynced.raise(true);
    }
};

TEST_F(TwoDevicesTest, aDecorationGoesWhereTheOtherDeviceHasPutIt) {
    field()->changeIsoStaticObjectState("bench", "restored");
    game->seconds(2);
    // One tile along x. The place is written as whole numbers and compared exactly afterwards, so
    // the bench has to stand on whole coordinates.
    Vec3 place = thing("bench")->isoObject()->position() + Vec3(1, 0);
    JSONNode data = thing("bench")->getSaveData();
    data["pX"] = Text::toText(int(place.x));
    data["pY"] = Text::toText(int(place.y));
    store("bench", data.toString());
    Player::data()->modificationsFromServerSynced.raise(true);
    game->frames(2);
    EXPECT_EQ(thing("bench")->isoObject()->position(), place);
    expectTilesAreRight();
    // A save from this device must write the place that came from the other one, not the one the
    // bench had before.
    S::di<IsoSaveManager>()->requestObjectSaving(thing("bench"), true);
    game->frames(2);
    EXPECT_EQ(thing("bench")->model()->isoUserData()->coordinates()->x, place.x);
}

TEST_F(TwoDevicesTest, nobodyIsRemindedOfABuildThatEndedOnTheOtherDevice) {
    auto follow = [&](const char* state, const char* built) {
        JSONNode data = thing("boat")->getSaveData();
        data["stName"] = state;
        data["buildStName"] = built;
        // A build that starts now is still running two seconds later, when the building and its
        // reminder are looked for.
        data["buildStartedAt"] = Text::toText(*built ? TimeUtils::getUnixTimeStamp() : -1);
        store("boat", data.toString());
        Player::data()->modificationsFromServerSynced.raise(true);
        game->seconds(2);
    };
    follow(thing("boat")->stateList()[0].name.c_str(), "warm");
    ASSERT_TRUE(thing("boat")->buildingObject());
    EXPECT_TRUE(minutesUntilReminder("boat"));
    // The other device says that the build is done: the new state has to be seen, and the reminder
    // planned by the first call has to go.
    follow("warm", "");
    EXPECT_EQ(stateOf("boat"), "warm");
    EXPECT_FALSE(minutesUntilReminder("boat"));
}

// A device with an older game doesn't know the state, and sets the thing back to its beginning.
TEST_F(TwoDevicesTest, anOlderGameSetsNothingBack) {
    // Takes raw text instead of a Hut, because textOf always writes a state and the record from
    // the server has to come without one.
    auto apply = [](const char* data, int64_t time, bool isFromServer) {
        auto change = UDModification::createStringUDModification<IsoModel>("letter_box", "data", data);
        change->applyTime = time;
        Player::data()->applyUDModifications({change},
                                             {.serverSync = isFromServer, .timestampFromModification = true});
    };
    apply(R"('{"stName":"stacked", "stNameBought":["restored", "flag_up", "stacked"]}')", 1000, false);
    // This record is the later one, 2000 against 1000, but it names no state and its list lacks
    // "stacked". The local state has to survive nevertheless.
    apply(R"('{"stNameBought":["missing", "restored", "flag_up"]}')", 2000, true);
    Player::data()->modificationsFromServerSynced.raise(true);
    game->frames(2);
    EXPECT_EQ(stateOf("letter_box"), "stacked");
}

TEST_F(TwoDevicesTest, bothComeToTheStateThatIsFurtherAlongAndKeepAllLooks) {
    // In the first case warm wins although its record is older, because it is further along than
    // cleared. In the second the later time decides for jungle. In the third the times are equal
    // and no state is named, so the devices only have to agree. The looks are collected from both
    // lists.
    struct {
        Hut one, other;
        std::string state;
        std::set<std::string> looks;
    } cases[] = {
        {{"cleared", {"ruined", "cleared"}, 2000},
         {"warm", {"ruined", "cleared", "warm"}, 1000},
         "warm",
         {"warm"}},
        {{"warm", {"warm", "sea"}, 1000},
         {"jungle", {"warm", "jungle"}, 2000},
         "jungle",
         {"warm", "sea", "jungle"}},
        {{"warm", {"warm", "sea"}, 1000},
         {"jungle", {"warm", "jungle"}, 1000},
         "",
         {"warm", "sea", "jungle"}},
    };
    for (auto& [one, other, expected, looks] : cases) {
        std::string first;
        // Plays each case from both sides: first one is local and other comes from the server,
        // then the reverse.
        for (bool isOther : {false, true}) {
            // Without this the second pass would start from the joined result of the first and
            // agree with it for the wrong reason.
            Player::data()->resetLocalProgress();
            apply(isOther ? other : one, false);
            apply(isOther ? one : other, true);
            auto hut = thing("hut")->model()->isoUserData();
            EXPECT_TRUE(expected.empty() || hut->stateName() == expected) << hut->stateName();
            // The first pass sets the measure, and the second has to reach the same state.
            if (first.empty()) first = hut->stateName();
            EXPECT_EQ(hut->stateName(), first);
            game->frames(2);
            EXPECT_EQ(stateOf("hut"), first) << "it is seen at once";
            for (auto& look : looks) {
                auto& state = thing("hut")->stateList()[size_t(thing("hut")->indexOfState(look))];
                EXPECT_TRUE(state.alreadyBought) << look;
            }
        }
    }
}

}
