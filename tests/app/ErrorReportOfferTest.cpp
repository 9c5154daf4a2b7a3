/*
 * Checks that a logged exception opens the popup for writing to the makers exactly when a support
 * address is set, and that a second exception, after the popup was closed, opens none.
 */
#include "core/settings/CustomBuildSettings.h"
#include "engine/base/Error.h"
#include "engine/scene/Scenes.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/IPopupManager.h"

namespace game {

TEST(ErrorReportOfferTest, afterAFailureThePlayerCanWriteToTheMakersIfTheyHaveAnAddress) {
    for (std::string address : {"help@game.example", ""}) {
        TestGame game(TestGame::withContent());
        CustomBuildSettings::instance()->supportAddress = address;
        Scenes::load("Logo");
        game.frames(60);
        // The first talk is got out of the way, so that a popup seen later can only come from the
        // exception.
        hearFirstTalk();
        game.seconds(2);
        auto popups = D::i<IPopupManager>();
        EXPECT_FALSE(popups->activePopup());
        Log::exception(Error("no sea"));
        game.seconds(1);
        EXPECT_EQ(popups->isPopupActive("SendErrorMessagePopup"), !address.empty());
        if (address.empty()) continue;
        popups->closePopup(popups->activePopup());
        game.seconds(1);
        Log::exception(Error("no sand"));
        game.seconds(1);
        EXPECT_FALSE(popups->activePopup()) << "once is enough";
    }
}

}
