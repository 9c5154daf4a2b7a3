/*
 * Checks that a talk hanging on the entry where the last run stopped is moved on by itself, while
 * a line that waits for its reader is left alone. The saved ids go into Prefs before the Talk is
 * made.
 */
#include "dialogue/running/FreezeConversationLogger.h"
#include "engine/device/Prefs.h"
#include "tests/support/Talk.h"

namespace game {

// The last run of the game ended at the second entry.
TEST(FreezeConversationLogger, freesALineThatHangsAgainButNeverHurriesTheReader) {
    TestGame game;
    Prefs::setInt("FCL_LastConversationID", Talk::id);
    Prefs::setInt("FCL_LastEntryID", 2);
    Talk talk(game);
    talk.line("", {.sequence = "Delay(30)"});
    talk.line("", {.sequence = "Delay(1000)"});
    talk.line("Who reads slowly stays here.");

    talk.start();
    game.seconds(29);
    EXPECT_EQ(talk.seen(), "") << "only the one that hung before is watched";
    // The second entry begins at second 30, so after 29 + patience seconds it has hung for
    // patience - 1, which is still too short. The two seconds that follow take it to patience + 1.
    game.seconds(FreezeConversationLogger::patience);
    EXPECT_EQ(talk.seen(), "");
    game.seconds(2);
    EXPECT_EQ(talk.seen(), "Who reads slowly stays here.");
    game.seconds(60);
    EXPECT_EQ(talk.seen(), "Who reads slowly stays here.");
    EXPECT_EQ(Prefs::getInt("FCL_LastEntryID"), 3);
    talk.tap();
    EXPECT_EQ(Prefs::getInt("FCL_LastEntryID"), -1);
}

TEST(FreezeConversationLogger, letsWhoeverReadsTheSameLineAgainReadOn) {
    TestGame game;
    Prefs::setInt("FCL_LastConversationID", Talk::id);
    Prefs::setInt("FCL_LastEntryID", 1);
    Talk talk(game);
    talk.line("Once upon a time");
    talk.start();
    game.seconds(60);
    EXPECT_EQ(talk.seen(), "Once upon a time");
}

}
