/*
 * Starts the game on a copy of a saved player's folder and checks that level, resources and sound
 * switches come back. The copy keeps the original as it is when the game writes, and the game is
 * destroyed before its folder is removed.
 */
#include "core/settings/GameSettings.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/scene/Scenes.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/TestGame.h"

namespace game {

// The folder of a player who left when there was no island yet, with the sounds switched off.
TEST(OldPlayerTest, findsEverythingAsItWas) {
    auto folder = std::filesystem::path(testing::TempDir()) / "old-player";
    // A run that was broken off may have left its folder here.
    std::filesystem::remove_all(folder);
    std::filesystem::copy("tests/support/player", folder);
    {
        Options options = TestGame::withContent();
        options.data = folder;
        TestGame game(options);
        Scenes::load("Preloader");
        game.seconds(2);
        ASSERT_TRUE(LobbyScreen::isThere());
        EXPECT_EQ(LobbyScreen::nextLevel(), "Play 5");
        auto count = [](const char* name) {
            return D::i<BaseResourcesController>()->getResourceUserData(name)->value();
        };
        // 345 were saved and 300 come on top, which makes 645.
        EXPECT_EQ(count("gold"), 345 + 300) << "with what each player begins with by now";
        EXPECT_EQ(count("rum"), 6);
        EXPECT_EQ(count("life"), 2);
        EXPECT_FALSE(D::i<GameSettings>()->sound());
        EXPECT_TRUE(D::i<GameSettings>()->music());
    }
    std::filesystem::remove_all(folder);
}

}
