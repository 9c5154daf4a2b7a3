/*
 * Opens popups with and without a key press before them and checks when the counter of unasked
 * ones complains. The test tells the counter of each popup by hand, and an arrival starts the
 * count anew.
 */
#include "tools/runs/weeks/UnaskedWindows.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "level/Events.h"
#include "level/session/LobbyToInGamePasser.h"
#include "tests/support/EventPlay.h"
#include "ui/popups/IPopupManager.h"

namespace game {

TEST(UnaskedWindowsTest, aFourthOneIsTooManyUntilThePlayerArrivesAnew) {
    auto folder = testing::TempDir() + "windows-" + std::to_string(getpid());
    {
        EventPlay play(folder, "2027-02-05 12:00", 5); // too early for any event
        UnaskedWindows windows;
        auto popups = D::i<IPopupManager>();
        auto open = [&](bool isAsked) {
            for (int frame = 0; frame < 120; ++frame) {
                // The key falls 20 frames before the popup opens, near enough for the popup to
                // count as asked for.
                if (isAsked && frame == 100) Input::simulate().key(Key::Back);
                play.engine.frames(1);
                windows.look();
            }
            popups->openPopup("MessagePopup");
            play.engine.seconds(0.5);
            windows.onOpened(popups->activePopup());
            popups->closePopup(popups->activePopup());
            play.engine.seconds(1);
        };
        // Three of these four are unasked, and three are still allowed.
        for (bool isAsked : {false, true, false, false}) open(isAsked);
        EXPECT_EQ(windows.complaint(), "");
        open(false);
        EXPECT_NE(windows.complaint(), "");
        EXPECT_EQ(windows.arrivalsAfterWon(), 0);

        LobbyToInGamePasser::instance()->onNext(LevelWon::eventName, nullptr);
        windows.onArrival();
        EXPECT_EQ(windows.complaint(), "");
        open(true);
        // The arrival counts as quiet while the only window since then was asked for.
        EXPECT_EQ(windows.quietOnes(), 1);
        open(false);
        open(false);
        EXPECT_EQ(windows.quietOnes(), 0);
        EXPECT_EQ(windows.arrivalsAfterWon(), 1);
    }
    // The play has ended with its block, before its folder goes.
    std::filesystem::remove_all(folder);
}

}
