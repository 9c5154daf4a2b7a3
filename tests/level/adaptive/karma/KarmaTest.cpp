/*
 * Plays won and lost levels on a user profile and checks the karma that results. begin appends an
 * attempt to the profile, and end fills in its result and raises levelDataAdded, after which the
 * result counts; boosts arrive as events. Karma is then read for the fixture's level. Profile,
 * board and level last for a whole test, so results add up and each expectation rests on those
 * before it.
 */
#include "core/eventbus/GameEvents.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "level/Events.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/karma/FMUserProfile.h"
#include "level/adaptive/karma/FMUserProfileController.h"
#include "level/adaptive/karma/KarmaParametersProvider.h"
#include "level/adaptive/karma/UserProfileKarmaController.h"
#include "models/ingame/InGameModel.h"
#include "tests/support/TestGame.h"

namespace game {

// With the rules that ship, for a player who has won 30 levels.
class KarmaTest : public testing::Test {
protected:
    KarmaTest() : game(TestGame::withContent()) {
        ComponentProvider::registerInSingleScope<GameEventManager>();
        start();
        profile->setMaximalWonLevel(30);
        board->attempts = 4;
        level.setTitle("31");
        level.setInGame(board);
    }
    void start() {
        auto controller = ComponentProvider::registerInSingleScope<FMUserProfileController>();
        controller->init();
        game.frames(5);
        profile = std::dynamic_pointer_cast<FMUserProfile>(controller->userProfile());
        // The pointer made here is dropped at the end of the line. make has to leave the
        // controller where the next line can find it.
        std::make_shared<AdaptivityVersionController>()->make();
        D::i<AdaptivityVersionController>()->onLevelLoaded(*board);
    }
    void begin() {
        auto& attempt = profile->levelModels().emplace_back();
        attempt.level = level.title();
        attempt.startTime = attempt.endTime = DateTimeProvider::now();
    }
    // Needs a begin before it, since it writes to the last attempt in the list. A win is stored
    // with progress 1, whatever was passed.
    void end(bool isWin, float progress = 0.9f) {
        auto& attempt = profile->levelModels().back();
        attempt.endTime += std::chrono::minutes(1);
        attempt.isWin = isWin;
        attempt.progress = isWin ? 1 : progress;
        profile->levelDataAdded.raise();
    }
    float karmaAfter(const std::string& results) {
        // A 'w' is a win and any other letter a loss.
        for (char result : results) begin(), end(result == 'w');
        return karma();
    }
    float karma() const { return UserProfileKarmaController::karmaFor(level); }
    void use(const char* boost) {
        notify(BoostUsed{.boostName = boost});
        // Gives the event a frame to take effect before karma is read.
        game.frames(1);
    }

    TestGame game;
    std::shared_ptr<FMUserProfile> profile;
    std::shared_ptr<InGameModel> board = std::make_shared<InGameModel>();
    LvlModel level{31, "31"};
};

TEST_F(KarmaTest, helpsWhoLosesAndResistsWhoWins) {
    EXPECT_EQ(karma(), 0);
    EXPECT_GT(karmaAfter("lll"), 4);
    EXPECT_LT(karmaAfter("wwwww"), 0);
    // The limits are -10 and 10, and a long streak stops there. Three losses must still lead back
    // above 4, so the streak may not pile up beyond the limit.
    EXPECT_GE(karmaAfter("wwwwwwwwwwwwwwwwwwwwwwwwwwww"), -10);
    EXPECT_GT(karmaAfter("lll"), 4) << "also after a long streak of wins";
    EXPECT_LE(karmaAfter("lllllllll"), 10);
}

TEST_F(KarmaTest, theFirstWinsTakeLittle) {
    EXPECT_GT(karmaAfter("w"), -1);
    EXPECT_GT(karmaAfter("w"), -1);
    EXPECT_GT(karmaAfter("lww"), 1) << "who has just struggled meets no resistance";
}

TEST_F(KarmaTest, beginnersAreHelpedAndNeverResisted) {
    // With 3 levels won, a loss after two wins gives 5; with 4, a loss gives 0. At 23, five wins
    // in a row still don't push karma below 0.
    profile->setMaximalWonLevel(3);
    EXPECT_EQ(karmaAfter("wwl"), 5);
    profile->setMaximalWonLevel(4);
    EXPECT_EQ(karmaAfter("l"), 0);
    profile->setMaximalWonLevel(23);
    EXPECT_EQ(karmaAfter("wwwww"), 0);
}

TEST_F(KarmaTest, aBoostHelpsForThreeLevels) {
    begin();
    use("boostScrew"); // a gift of the level
    EXPECT_EQ(karma(), 0);
    use("boostHammer");
    EXPECT_EQ(karma(), 1);
    use("boostHammer");
    EXPECT_EQ(karma(), 3);
    // The level in which the boost was used is the first of the three. The next win still leaves
    // 3, and the one after it ends the help.
    end(true);
    EXPECT_EQ(karmaAfter("w"), 3);
    EXPECT_LT(karmaAfter("w"), 0);
}

TEST_F(KarmaTest, theLogTellsHowLongABoostHelps) {
    // Holds the latest message alone, so each round checks the last thing logged for its win.
    std::string last;
    Action<std::string, std::string, Log::Level> onLog(
        [&](const std::string& text, const std::string&, Log::Level) { last = text; });
    Log::received.add(onLog);
    karmaAfter("ll");
    use("boostHammer");
    // The empty text stands for the third win. It is found in any message, so for that round the
    // second check decides: the word "boost" must be absent.
    for (const char* left : {"8 by a boost, levels left: 2", "8 by a boost, levels left: 1", ""}) {
        karmaAfter("w");
        EXPECT_NE(last.find(left), last.npos) << last;
        EXPECT_EQ(last.find("boost") == last.npos, !*left) << last;
    }
    Log::received.remove(onLog);
}

TEST_F(KarmaTest, anHonestFightAndThenHelpThatGrows) {
    auto parameters = std::make_shared<GameParameters>(false);
    parameters->make();
    game.frames(10);
    // This base karma must not show: the level starts at 0 nevertheless.
    profile->setBaseKarma(7);
    board->adaptivityVersion = AdaptivityVersionModel::perLevelKarma;
    // Read before each try, so the first four zeros cover up to three losses. The fourth loss
    // brings 5, the fifth 10, and there it stays.
    for (float expected : {0, 0, 0, 0, 5, 10, 10}) {
        EXPECT_EQ(karma(), expected);
        begin();
        EXPECT_EQ(karma(), expected) << "a try counts once it is over";
        end(false);
    }
    // Losses belong to the level with their title, so another title starts at 0 again.
    level.setTitle("32");
    EXPECT_EQ(karma(), 0);
    board->adaptivityVersion = AdaptivityVersionModel::noKarma;
    EXPECT_EQ(karma(), 0);
}

// Its own blocks come by chance, but the next level has to know.
TEST_F(KarmaTest, lossesCountInLevelsThatAdaptToNobody) {
    board->adaptivityVersion = AdaptivityVersionModel::noKarma;
    D::i<AdaptivityVersionController>()->onLevelLoaded(*board);
    karmaAfter("lll");
    // Read from the profile itself, because karma() asks for a level that adapts to nobody.
    EXPECT_GT(profile->currentKarma(), 4);
}

TEST_F(KarmaTest, aLevelThatWasCutOffChangesNothing) {
    float before = karmaAfter("llww");
    // This attempt has no end and stays in the list as it is. The win that follows gets a record
    // of its own and takes 1, as the next in the running streak.
    begin(); // and the battery is empty
    EXPECT_EQ(karma(), before);
    EXPECT_FLOAT_EQ(karmaAfter("w"), before - 1) << "it doesn't end a streak";
}

TEST_F(KarmaTest, isKeptInTheProfile) {
    FMUserProfileModel model, read;
    model.baseKarma = -2.5f;
    model.overrideKarma = 3;
    model.carmaOverrideAttemptsLeft = 2;
    read.read(model.write());
    EXPECT_EQ(read.write().toString(), model.write().toString());
    EXPECT_EQ(read.baseKarma, -2.5f);
    // What is no number counts as 0 and doesn't leave the -2.5 read before. Numbers out of range
    // end at the nearest limit: 1e30 gives 10 and -11 gives -10.
    for (auto [stored, expected] :
         {std::pair("much", 0), {"nan", 0}, {"[]", 0}, {"1e30", 10}, {"-11", -10}}) {
        JSONClass json;
        json["baseKarma"] = stored;
        read.read(json);
        profile->setBaseKarma(read.baseKarma);
        EXPECT_EQ(karma(), expected) << stored;
    }
}

TEST_F(KarmaTest, aDamagedTableLeavesTheOneInUse) {
    for (const char* text : {"", "{", "{}", R"({"tiers": []})"}) {
        Files::replace(Device::dataFolder() / KarmaParametersProvider::fileName, text);
        auto rules = std::make_shared<KarmaParametersProvider>();
        rules->load();
        game.frames(10);
        // A negative entry shows that a filled table is still in use; at would throw if the list
        // were too short.
        EXPECT_LT(rules->karma().decreaseOnSuccessiveWins.at(1), 0) << text;
    }
}

TEST_F(KarmaTest, levelsAdaptAsTheirGroupOrTheyThemselvesSay) {
    auto versions = D::i<AdaptivityVersionController>();
    auto version = [&](int ofLevel) {
        board->adaptivityVersion = ofLevel;
        versions->onLevelLoaded(*board);
        return versions->adaptivityVersionModel().version;
    };
    EXPECT_EQ(version(0), 4) << "the build's";
    EXPECT_EQ(version(6), 6);
    // A version that isn't known falls back to 1, not to the build's 4.
    EXPECT_EQ(version(9), 1);
    FocusGroupInfo group(31);
    group.adaptivityVersion = 3;
    profile->setFocusGroupId("31");
    profile->setFocusGroup(group);
    // The group set above is announced here. From then on it replaces the build's version for
    // levels that say 0, while a level's own 2 still wins.
    D::i<IUserProfileController>()->dataUpdated().raise();
    EXPECT_EQ(version(2), 2);
    EXPECT_EQ(version(0), 3);
}

// The list counts from 0 and versions from 1, so {false, true} belongs to version 3, which has the
// karma fix alone. Version 5 has no switch on, and version 6 has all three and the smaller factor
// of 0.1.
TEST(AdaptivityVersions, differInTheirSwitches) {
    struct {
        bool useDistributionPenaltyFix = false, useKarmaFix = false, perLevelTweak = false;
    } expected[]{{}, {true}, {false, true}, {true, true}, {}, {true, true, true}};
    for (int i = 0; i < 6; ++i) {
        AdaptivityVersionModel model(i + 1);
        EXPECT_EQ(model.version, i + 1);
        EXPECT_EQ(model.useDistributionPenaltyFix, expected[i].useDistributionPenaltyFix) << i + 1;
        EXPECT_EQ(model.useKarmaFix, expected[i].useKarmaFix) << i + 1;
        EXPECT_EQ(model.perLevelTweak, expected[i].perLevelTweak) << i + 1;
        EXPECT_EQ(model.distributionPenaltyK, i == 5 ? 0.1f : 1) << i + 1;
    }
}

}
