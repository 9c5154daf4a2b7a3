/*
 * Starts a new player for one starting quest after another and reads the state pier_plank has
 * then, to see whether the story has passed over it.
 */
#include "dialogue/database/QuestLog.h"
#include "quests/model/FMUserDataBinder.h"
#include "tests/lobby/IslandTest.h"

namespace game {

// Each of its players is new.
class StartingQuestTest : public IslandTest {
protected:
    StartingQuestTest() { isQuiet = false; }
    // Left empty because firstOf runs the real SetUp itself, after firstQuest is set.
    void SetUp() override {}

    QuestState firstOf(const std::string& startingQuest) {
        FMUserDataBinder::firstQuest = startingQuest;
        // Cleared before each start, so that errors afterwards holds what the latest one told.
        errors.clear();
        IslandTest::SetUp();
        QuestState state = QuestLog::getQuestState("pier_plank");
        IslandTest::TearDown();
        return state;
    }
};

TEST_F(StartingQuestTest, afterTheLastOneAllAreDone) {
    EXPECT_EQ(firstOf(FMUserDataBinder::afterTheLast), QuestState::Abandoned);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(StartingQuestTest, oneThatTheStoryLacksIsToldAndTheStoryBeginsAsUsual) {
    EXPECT_EQ(firstOf("bench"), QuestState::Abandoned);
    QuestState usual = firstOf("");
    EXPECT_NE(usual, QuestState::Abandoned);
    EXPECT_EQ(errors, std::vector<std::string>());
    EXPECT_EQ(firstOf("merry_go_round"), usual);
    EXPECT_EQ(errors, std::vector<std::string>{"The story has no quest merry_go_round to begin with"});
}

}
