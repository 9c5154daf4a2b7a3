// The rules of the night sky: what is offered to whom, and what a won level does.
#include "live/darkmode/DarkModeModel.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "goods/claims/PlayerWallet.h"
#include "live/darkmode/SkyPlace.h"
#include "tests/support/EventPlay.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Starts the game with 45 levels won unless a test asks for fewer. Its helpers build settings from
// raw text, so a test can put in rows that are broken on purpose.
struct Sky : EventPlay {
    explicit Sky(int wonLevels = 45) : EventPlay({}, "2027-02-01 10:00", wonLevels) {}

    // isActive goes into the JSON without quotes, so "true" and "false" arrive as booleans. Both
    // lists are pasted as they are and have to bring their own brackets.
    static JSONNode settings(const std::string& constellations, const std::string& more = "[]",
                             int level = 30, const char* isActive = "true") {
        return JSONNode::parse(R"({"is_active": )" + std::string(isActive) + R"(, "active_level": )" +
                               std::to_string(level) + R"(, "constellations": )" + constellations +
                               R"(, "new_constellations": )" + more + "}");
    }
    // The levels are quoted, for they are text such as "1-5", while the rewards are pasted as a
    // JSON array.
    static std::string row(const std::string& id, const std::string& levels,
                           const std::string& rewards = "[]") {
        return R"({"id": ")" + id + R"(", "levels": ")" + levels + R"(", "middle_rewards": )" + rewards +
               R"(, "final_reward": "dm_boot"})";
    }
    // Every constellation gets the same stars. Each number says how many levels that star takes,
    // so {2, 3} needs a row of five levels.
    static std::vector<ConstellationRef> known(const std::vector<std::string>& ids,
                                               const std::vector<int>& stars) {
        std::vector<ConstellationRef> refs;
        for (auto& id : ids) refs.push_back({id, "", "", stars, {}});
        return refs;
    }
};

}

TEST(DarkModeModel, takesTwentySixConstellationsOfBothLists) {
    Sky play;
    std::string first, more;
    std::vector<std::string> ids;
    for (int i = 0; i < 30; ++i) {
        // Rows 0 to 19 go to the first list and 20 to 29 to the second. i % 20 is zero at 0 and at
        // 20, so neither list begins with a comma.
        ids.push_back("c" + std::to_string(i));
        (i < 20 ? first : more) += (i % 20 ? "," : "") + Sky::row(ids.back(), "2");
    }
    // Thirty are known and thirty are offered. The cut at 26 falls within the second list, after
    // its first six rows.
    DarkModeModel model(Sky::known(ids, {1}), Sky::settings("[" + first + "]", "[" + more + "]"));
    auto& all = model.constellations();
    ASSERT_EQ(all.size(), 26u);
    EXPECT_EQ(all[25]->id, "c25");
    // The chain runs on from the last row of the first list to the first of the second.
    EXPECT_EQ(all[19]->next, all[20].get());
    // The pref is a count and not an index: 2 means that those at 0 and 1 are done.
    D::i<IPersistentPrefs>()->setInt("dm_compleated_constellation", 2);
    EXPECT_TRUE(model.isCompleted(*all[1]));
    EXPECT_FALSE(model.isCompleted(*all[2]));
}

TEST(DarkModeModel, leavesOutWhatCantBePlayed) {
    Sky play;
    // Each row here has to vanish without taking its neighbours along. The stars {1, 1} ask for
    // exactly two levels, so "1, 2, 3" has one too many. The huge range must be refused before
    // anybody writes it out: as ints it would take about 8 GB.
    struct {
        const char* what;
        std::string row;
    } cases[]{
        {"other levels than stars", Sky::row("a", "1, 2, 3")},
        {"a range of two billion levels", Sky::row("a", "1-2000000000")},
        {"a level that isn't there", Sky::row("a", "2, 4711")},
        {"a range backwards", Sky::row("a", "5-3")},
        {"the id of another one", Sky::row("b", "1, 2")},
        {"no id", R"({"levels": "1, 2", "middle_rewards": []})"},
        {"no list of rewards", R"({"id": "a", "levels": "1, 2"})"},
        {"nobody can draw it", Sky::row("z", "1, 2")},
        {"no object", "5"},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        // The bad row stands between two good ones, so b must be chained straight to c. The good
        // rows show what is forgiven: spaces, a range of one level, and a word that is no number,
        // so " 7 ,8-8, x" gives 7 and 8. The same level may also come twice, as in c.
        DarkModeModel model(Sky::known({"a", "b", "c"}, {1, 1}),
                            Sky::settings("[" + Sky::row("b", " 7 ,8-8, x") + "," + one.row + "," +
                                          Sky::row("c", "9, 9") + "]"));
        ASSERT_EQ(model.constellations().size(), 2u);
        EXPECT_EQ(model.constellations()[0]->levelNumbers, std::vector({7, 8}));
        EXPECT_EQ(model.constellations()[0]->next->levelNumbers, std::vector({9, 9}));
    }
}

TEST(DarkModeModel, isOfferedAboveItsLevelAndHoldsThePlayerThere) {
    Sky play(30); // the player's level is 31
    auto* prefs = D::i<IPersistentPrefs>().get();
    // With the player at 31, a sky from 30 is offered and one from 31 is not: the level has to be
    // passed, not just reached. Once started it stays ready whatever the settings say. It can be
    // stopped only in the two started rows where the settings no longer fit: the required level
    // has risen to 32, or the sky is switched off.
    struct {
        int level;
        bool isStarted;
        const char* isActive;
        bool isReady, canBeStopped;
    } cases[]{{30, false, "true", true, false},   {31, false, "true", false, false},
              {31, true, "true", true, false},    {32, true, "true", true, true},
              {30, false, "false", false, false}, {30, true, "false", true, true}};
    for (auto& one : cases) {
        SCOPED_TRACE(Text::format("{0} {1} {2}", one.level, one.isStarted, one.isActive));
        prefs->setString("dm_started", one.isStarted ? "True" : "False");
        DarkModeModel model(Sky::known({"a"}, {1}),
                            Sky::settings("[" + Sky::row("a", "2") + "]", "[]", one.level, one.isActive));
        EXPECT_EQ(model.isReadyToActivate(), one.isReady);
        EXPECT_EQ(model.canBeStopped(), one.canBeStopped);
    }
    // Being active isn't enough: without a constellation there is nothing to offer, and settings
    // that lack the level and the lists must not break the model.
    EXPECT_FALSE(DarkModeModel({}, JSONNode::parse(R"({"is_active": true})")).isReadyToActivate());
}

TEST(DarkModeModel, turnsWonLevelsIntoStarsAndPaysEachRewardOnce) {
    Sky play;
    auto* prefs = D::i<IPersistentPrefs>().get();
    // One level already shines in the first star and three more wait to be lit. That makes four of
    // the five, so the next one to play is the fifth.
    prefs->setInt("dm_current_lvl", 1);
    prefs->setInt("dm_compleated_lvl", 3);
    DarkModeModel model(
        Sky::known({"a"}, {2, 3}),
        Sky::settings("[" + Sky::row("a", "1-5", R"([{"star_number": 1, "product_name": "dm_gull_2"}])") +
                      "]"));
    EXPECT_EQ(model.nextLevel()->name(), "5") << "behind those that wait";
    // The first light makes 1 + 1 = 2 and fills the star of two, which pays the 30 gold of
    // star_number 1. The other two go into the star of three, which leaves star 1, level 2 and one
    // level to win. light() tells whether something was paid, so the sum counts payments and not
    // lights.
    int gold = PlayerWallet::of("gold")->value(), paid = 0;
    while (model.completedLevelQuantity() > 0) paid += model.light(*model.nextLight());
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(PlayerWallet::of("gold")->value(), gold + 30);
    EXPECT_EQ(model.currentStar(), 1);
    EXPECT_EQ(model.currentLvl(), 2);
    EXPECT_EQ(model.settingsRemainingLvlQuantity(), 1);
    EXPECT_FALSE(model.isReadyToFinish());
    // None waits any more, so the last level is lit with false. It fills the last star, and the
    // true stands for the final reward.
    EXPECT_TRUE(model.light(*model.nextLight(), false));
    EXPECT_TRUE(model.isReadyToFinish());
    EXPECT_FALSE(model.nextLight());
    // The text holds the completed constellations, the star, the level within it and the id. This
    // puts the sky back to one light before the end, yet the final reward isn't paid again, so
    // what was paid is remembered apart from the place.
    prefs->setString(SkyPlace::pref, "0 1 2 a"); // as it is on another device that knows less
    EXPECT_FALSE(model.light(*model.nextLight(), false)) << "it was paid before";
    EXPECT_TRUE(model.isReadyToFinish());
}

// One device has lit all of "a" and two stars of "b", or more, and the other one without a network less, or more, but later.
TEST(DarkModeModel, noStarGoesOutBecauseAnotherDeviceHasLitSomeLater) {
    Sky play;
    std::string rows = "[" + Sky::row("a", "1-4") + "," + Sky::row("b", "5-8") + "]";
    // Every star takes one level here, so six lights are the four of "a" and two of "b". Whichever
    // place is farther on wins, though the change from there is always the later one. done counts
    // within the current constellation alone: after six lights it is 2.
    struct {
        const char* what;
        int here;
        SkyPlace there;
        bool isEarlierVersion;
        const char* constellation;
        int done;
    } cases[]{{"fewer stars", 6, {1, 1, 0, "b"}, false, "b", 2},
              {"the constellation before", 5, {0, 3, 0, "a"}, false, "b", 1},
              {"more stars", 5, {1, 3, 0, "b"}, false, "b", 3},
              {"fewer, by an earlier version", 6, {1, 1, 0, "b"}, true, "b", 2},
              {"more, by an earlier version", 2, {1, 1, 0, "b"}, true, "b", 1}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        DarkModeModel model(Sky::known({"a", "b"}, {1, 1, 1, 1}), Sky::settings(rows));
        // The prefs outlive the model of each case, so the sky goes back to its beginning first.
        model.debugSet("a", 0, 0);
        for (int i = 0; i < one.here; i++) model.light(*model.nextLight(), false);
        // An earlier version knows just these four prefs. The others send the whole place in one
        // text as well.
        std::map<std::string, std::string> prefs{
            {"dm_compleated_constellation", Text::toText(one.there.completed)},
            {"dm_current_constellation", one.there.constellation},
            {"dm_current_star", Text::toText(one.there.star)},
            {"dm_current_lvl", Text::toText(one.there.level)}};
        if (!one.isEarlierVersion) prefs[SkyPlace::pref] = one.there.text();
        UDModifications changes;
        for (auto& [pref, text] : prefs) {
            changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
                pref, PersistentPrefUserData::dataFieldName, text));
            // One second ahead of now, so the change is later than all that this device has lit.
            changes.back()->applyTime = TimeUtils::getUnixTimeStamp() + 1;
        }
        Player::data()->applyUDModifications(changes,
                                             {.serverSync = true, .timestampFromModification = true});
        EXPECT_EQ(model.currentConstellation()->id, one.constellation);
        EXPECT_EQ(model.levelsDone(), one.done);
        play.engine.seconds(3); // later than that
    }
}

TEST(DarkModeModel, goesOnWithoutARewardThatIsntThere) {
    Sky play;
    // No such product can be given. light() then answers false, but the star fills and the waiting
    // level is used up, so a wrong name in the settings doesn't stop the player.
    DarkModeModel model(
        Sky::known({"a"}, {1, 1}),
        Sky::settings("[" + Sky::row("a", "1, 2", R"([{"star_number": 1, "product_name": "moon"}])") + "]"));
    model.setCompletedLevelQuantity(1);
    EXPECT_FALSE(model.light(*model.nextLight()));
    EXPECT_EQ(model.currentStar(), 1);
    EXPECT_EQ(model.completedLevelQuantity(), 0);
}

TEST(DarkModeModel, goesOnWhereMoreConstellationsAreOrWhereAStarTakesFewerLevels) {
    Sky play(30);
    auto* prefs = D::i<IPersistentPrefs>().get();
    // One is completed but no current one is stored, so prepare() has to go on to the next, which
    // is b.
    prefs->setInt("dm_compleated_constellation", 1);
    std::string rows =
        "[" + Sky::row("a", "1, 2") + "," + Sky::row("b", "3, 4") + "," + Sky::row("c", "5, 40") + "]";
    DarkModeModel model(Sky::known({"a", "b", "c"}, {1, 1}), Sky::settings(rows));
    model.prepare();
    EXPECT_EQ(model.currentConstellation()->id, "b");
    // Star 5 lies beyond the two that b has. prepare() sets one level waiting, and lighting that
    // single one completes b in the ordinary way.
    prefs->setString(SkyPlace::pref, "1 5 0 b");
    model.prepare();
    EXPECT_EQ(model.completedLevelQuantity(), 1);
    model.light(*model.nextLight());
    EXPECT_TRUE(model.isCompleted(*model.constellations()[1]));
    // Only 30 levels are won here and c needs level 40, so it doesn't keep the sky from finishing.
    EXPECT_TRUE(model.isReadyToFinish()) << "the last one waits until level 40 is won";
}

}
