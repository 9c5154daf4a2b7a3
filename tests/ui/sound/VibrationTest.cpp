/*
 * Checks that a vibration reaches the device only while the player's setting allows it, whereas a
 * cancel passes even when it is off and is recorded as 0.
 */
#include "core/settings/GameSettings.h"
#include "engine/device/sdk/Sdk.h"
#include "tests/support/TestGame.h"
#include "ui/sound/VibrationController.h"

namespace game {

TEST(Vibration, asksThePlayerFirst) {
    TestGame game;
    Sdk::set(std::make_unique<VibratorSdk>());
    auto settings = ComponentProvider::registerInSingleScope<GameSettings>();
    settings->setVibration(false);
    VibrationController::vibrate(200);
    EXPECT_EQ(Sdk::vibrator().last, -1);
    VibrationController::cancel();
    EXPECT_EQ(Sdk::vibrator().last, 0);
    settings->setVibration(true);
    VibrationController::vibrate(200);
    EXPECT_EQ(Sdk::vibrator().last, 200);
}

}
