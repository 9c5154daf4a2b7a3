/*
 * Plays the packed game by simulated taps and keys, then reads back the panel, the time scale, the
 * stored settings and the texts on screen. Both tests start a game of their own from the Preloader
 * scene and let game time pass after each step, since what a tap or a scene change sets off needs
 * some frames to show.
 */
#include "ui/widgets/ScrollSettingsPanel.h"

#include "core/log/DebugModel.h"
#include "core/settings/GameSettings.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "level/session/IGameSceneLoader.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>

namespace game {

TEST(SettingsPanel, standsBesideTheBoardWhileTheGameWaits) {
    TestGame game(TestGame::withContent());
    Scenes::load("Preloader");
    game.seconds(1.5);
    DebugModel::disableHints = true; // they would keep it shut
    auto scenes = D::i<IGameSceneLoader>();
    scenes->loadLevel(scenes->nextLevel());
    game.seconds(4);
    auto settings = Scenes::find<ScrollSettingsPanel>();
    // The result is the state of the panel half a second after the tap, not whether the tap hit
    // anything.
    auto tap = [&](const char* part) {
        Input::simulate().tap(settings->node()->at(part));
        game.seconds(0.5);
        return settings->panel->isActive();
    };
    auto stored = ComponentProvider::getProviderComponent<GameSettings>();

    EXPECT_TRUE(tap("Gear"));
    EXPECT_EQ(Time::scale(), 0);
    EXPECT_TRUE(tap("Open/Sheet/Lines/Music/Toggle"));
    EXPECT_FALSE(stored->music());
    // The music switch must leave the sound as it was.
    EXPECT_TRUE(stored->sound());
    Input::simulate().key(Key::Back);
    game.seconds(0.5);
    EXPECT_FALSE(settings->panel->isActive());
    EXPECT_EQ(Time::scale(), 1);

    EXPECT_TRUE(tap("Gear"));
    EXPECT_FALSE(tap("Open/Sheet/Lines/Leave"));
    game.seconds(1);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("ExitPopup"));
    EXPECT_FALSE(tap("Gear")) << "below the popup";
    // The flag is static and outlives this game, so it is put back for the tests that follow in
    // the same process.
    DebugModel::disableHints = false;
}

TEST(SettingsPanel, theWholeSceneFollowsAnotherLanguage) {
    TestGame game(TestGame::withContent());
    Scenes::load("Preloader");
    game.seconds(1.5);
    auto popups = PopupManager::instance();
    for (const char* name : {"ChestPopups/StayWIthUsPopup", "SettingsPopup/changeLanguage"}) {
        popups->closeActivePopup();
        game.seconds(1);
        popups->openPopup(name);
        game.seconds(1);
    }
    Input::simulate().tap(popups->activePopup()->node()->at("Panel/Languages/Russian"));
    game.seconds(0.5);
    auto text = [](const Ref<SceneNode>& node) { return node->get<Label>()->text; };
    EXPECT_EQ(text(popups->activePopup()->node()->at("Panel/Title")), "Язык");
    // This label lies outside the popup, so the new language has to reach the scene below it as
    // well.
    EXPECT_EQ(LobbyScreen::nextLevel(), "Играть 1");
}

}
