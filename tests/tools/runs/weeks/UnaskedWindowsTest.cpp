#include "tools/runs/weeks/UnaskedWindows.h"

#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "tests/support/EventPlay.h"
#include "ui/popups/IPopupManager.h"

namespace game {

TEST(UnaskedWindowsTest, aThirdOneIsTooManyUntilALevelWasPlayed) {
    auto folder = testing::TempDir() + "windows-" + std::to_string(getpid());
    {
        EventPlay play(folder, "2027-02-05 12:00", 5); // too early for any event
        UnaskedWindows windows;
        auto popups = D::i<IPopupManager>();
        auto open = [&](bool isAsked) {
            for (int frame = 0; frame < 120; ++frame) {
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
        open(false);
        open(true);
        open(false);
        EXPECT_EQ(windows.complaint(), "");
        open(false);
        EXPECT_NE(windows.complaint(), "");
        windows.onLevel();
        EXPECT_EQ(windows.complaint(), "");
    }
    std::filesystem::remove_all(folder);
}

}
