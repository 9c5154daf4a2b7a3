// What a server tells of a tournament, also when some of it is wrong.
#include "live/tournaments/core/Tournament.h"
#include "live/tournaments/core/TournamentTeamStatController.h"
#include "live/tournaments/core/TournamentsManager.h"
#include "live/tournaments/windows/TournamentLeaderboard.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Gives literal JSON and plain numbers straight to the readers and calculations of a tournament
// and compares what they keep. No server or clock takes part, and each test stands alone. Those
// that parse JSON create a TestGame first. Wrong entries lie beside good ones, so that a reader
// which gave up at the first bad one would be noticed.
TEST(TournamentAnswers, leaveOutOneWrongMemberOfAGroup) {
    TestGame game;
    TournamentTeamStatController group;
    // The two texts and the bare 7 are no members, which leaves 40 + 30 + 30 = 100 points. The tie
    // at 30 decides the player's place: second, not third.
    group.updateTeamStat(
        JSONNode::parse(R"({"teamId": "t", "groupId": "g", "5": 7, "8": {"game_name": "Marta", "score": 30},
        "0": {"game_name": "", "score": 30}, "9": {"game_name": "Otto", "score": 40}})"));
    ASSERT_EQ(group.teamStat().size(), 3u);
    EXPECT_EQ(group.teamStat()[0].gameName, "Otto");
    EXPECT_TRUE(group.teamStat()[1].thisPlayer) << "the player comes first among equals";
    EXPECT_EQ(group.myPlace(), 2);
    EXPECT_EQ(group.teamScores(), 100);
    group.updateTeamStat(JSONNode::parse("[]"));
    EXPECT_EQ(group.myPlace(), 2) << "what is no object changes nothing";
    group.updateTeamStat(JSONNode::parse("{}"));
    EXPECT_EQ(group.myPlace(), 0) << "the next tournament has begun, and there is no group yet";
}

TEST(TournamentAnswers, leaveOutAnAwardWithoutANumber) {
    TestGame game;
    // Of four entries the one without a step and the bare 4 drop out. The rest come out with "a"
    // before "b", against their order in the text, and 5.0 is read as the whole number 5.
    auto awards =
        AwardSettings::readAll(JSONNode::parse(R"([{"stage": 1, "scores": 5.0, "award": "b", "step": 2.0},
        {"stage": 1, "scores": 3, "award": "x"}, 4, {"stage": 1, "scores": 2, "award": "a", "step": 1}])"));
    ASSERT_EQ(awards.size(), 2u);
    EXPECT_EQ(awards[0].awardString, "a");
    EXPECT_EQ(awards[1].scores, 5);
}

TEST(TournamentAnswers, payMilesByPlace) {
    TestGame game;
    Tournament tournament;
    // A place between two keys gets the miles of the next higher key, so 7 is paid as 10 with 4.
    // Past the last number "other" holds, for 11 as for 20.
    tournament.updateTotalAwards(
        JSONNode::parse(R"({"battle_pass_award": {"1": 12, "3": 8, "10": 4, "other": 2}})"));
    for (auto [place, miles] : {std::pair(1, 12), {3, 8}, {7, 4}, {10, 4}, {11, 2}, {20, 2}})
        EXPECT_EQ(tournament.getBattlePassAward(place), miles) << "place " << place;
}

TEST(TournamentAnswers, areAnnouncedByWholeHoursOfTheTimeZone) {
    using namespace std::chrono_literals;
    // Half hours are cut towards zero, so -3:30 becomes -3 and not -4, and 14 hours are held at
    // 12.
    for (auto [offset, topic] :
         std::vector<std::pair<std::chrono::seconds, const char*>>{{3h, "newTournament3"},
                                                                   {5h + 30min, "newTournament5"},
                                                                   {-3h - 30min, "newTournament-3"},
                                                                   {14h, "newTournament12"},
                                                                   {0h, "newTournament0"}})
        EXPECT_EQ(TournamentsManager::topicFor(offset), topic);
}

TEST(TournamentBoard, climbsForTwoSecondsAtMost) {
    // The tolerance forgives only the rounding of doubles: 2.33 is meant, not two and a third.
    EXPECT_NEAR(TournamentLeaderboard::climbTime(6, 2), 2.33, 1e-9);
    EXPECT_NEAR(TournamentLeaderboard::climbTime(2, 2), 1.33, 1e-9);
}

}
