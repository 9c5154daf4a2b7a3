/*
 * Releases a short press on the league's object in the scene and expects some window, whichever it
 * is, two seconds later.
 */
#include "live/tournaments/lobby/LeagueStateChanger.h"
#include "tests/support/EventPlay.h"

#include <gtest/gtest.h>

namespace game {

TEST(LeagueMast, tellsWhatLeaguesAreAlsoWithoutAServer) {
    EventPlay play({}, "2027-02-01 10:00");
    play.windows(12);
    auto mast = Scenes::find<LeagueStateChanger>();
    ASSERT_TRUE(mast);
    mast->onReleaseShort();
    play.engine.seconds(2);
    EXPECT_TRUE(PopupManager::instance()->activePopup());
}

}
