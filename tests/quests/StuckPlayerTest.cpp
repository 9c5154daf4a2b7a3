/*
 * Plays one saved game from a copy of its folder to show that a fountain whose building time has
 * just run out can be tapped and its task finished. The clock is set through prefs before the
 * lobby loads, popups are cleared away, and then the camera, the tap and the task follow in that
 * order.
 */
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/IsoStaticBuildBark.h"
#include "tests/support/IslandPlayer.h"
#include "tests/support/TestGame.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// The folder of a player who was stuck on the third day: a fog kept the taps from the sign over the fountain.
TEST(StuckPlayerTest, getsOnWithAFountainThatCouldNotBeFinished) {
    constexpr std::chrono::seconds begun(1798141865), buildTime(180);
    auto folder = std::filesystem::path(testing::TempDir()) / "player-at-the-fountain";
    std::filesystem::remove_all(folder);
    std::filesystem::copy("tests/support/player_at_the_fountain", folder);
    {
        Options options = TestGame::withContent();
        options.data = folder;
        TestGame game(options);
        // The pref holds an offset in whole seconds from the device's clock to the moment the
        // building ends, 1798141865 + 180 = 1798142045. Rounding up keeps the game from starting a
        // fraction of a second before that end.
        auto clock = begun + buildTime - Device::utcNow().time_since_epoch();
        Prefs::setInt(DateTimeProvider::prefsName,
                      int(std::chrono::ceil<std::chrono::seconds>(clock).count()));
        Scenes::load("Preloader");
        for (int i = 0; i < 30 && !IslandPlayer::isThere(); ++i) game.seconds(1);
        ASSERT_TRUE(IslandPlayer::isThere());
        game.seconds(5);
        while (auto popup = D::i<IPopupManager>()->activePopup()) { // for who comes back
            popup->closePopup();
            game.seconds(1);
        }
        ASSERT_EQ(IslandPlayer::tasks()->current()->name, "fountain_water");
        auto fountain = IslandPlayer::thing("fountain");
        // A simulated tap has to hit the icon on the screen, so the camera gets two seconds to
        // arrive first.
        S::di<CameraController>()->tryFocusOnObjectSmooth(fountain->focusTransform());
        game.seconds(2);
        Input::simulate().tap(fountain->node()->inChildren<IsoStaticBuildBark>()->completeIcon);
        game.seconds(1);
        EXPECT_EQ(fountain->currentState()->name, "warm");
        EXPECT_TRUE(IslandPlayer(game).finishTask());
        EXPECT_NE(IslandPlayer::tasks()->current()->name, "fountain_water");
    }
    // Stands outside the inner block, so that the game is gone before its folder is.
    std::filesystem::remove_all(folder);
}

}
