/*
 * Plays small films written on the spot through the video controller and checks what is seen, when
 * the end is told and what is switched off afterwards. The pictures differ in their red, so a
 * single pixel tells how far the film has come. play turns on the camera and the skip button; a
 * film that runs out, one that is skipped and one that cannot be played all end in
 * playbackFinished.
 */
#include "app/video/Events.h"
#include "app/video/SkipVideoButton.h"
#include "app/video/StartVideoController.h"
#include "app/video/VideoPlayerController.h"
#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/settings/CustomBuildSettings.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Four pictures in two seconds, each redder than the one before.
void writeFilm(const std::string& file) {
    Film film;
    // At two pictures a second each one stands for half a second, and the four last two seconds.
    film.framesPerSecond = 2;
    for (uint8_t red : {50, 100, 150, 200}) {
        Picture picture(4, 2);
        std::ranges::fill(picture.pixels(), Pixel{red, 0, 0, 255});
        film.pictures.push_back(picture.toPng());
    }
    Bytes bytes = film.write();
    std::ofstream(file, std::ios::binary)
        .write(reinterpret_cast<const char*>(bytes.data()), long(bytes.size()));
}

class VideoTest : public testing::Test {
protected:
    VideoTest() {
        ComponentProvider::registerInSingleScope<GameEventManager>();
        auto camera = SceneNode::create("Video camera");
        // Asleep until camera and player are set, so that the controller does not wake without
        // them.
        camera->setActive(false);
        controller = camera->add<VideoPlayerController>();
        controller->videoCamera = camera->add<Camera>();
        controller->player = camera->add<VideoPlayer>();
        camera->setActive(true);
        skip = SceneNode::create("Skip")->add<SkipVideoButton>();
        controller->playbackFinished.add({controller.get(), [this] { ++ends; }});
        writeFilm(file);
    }
    int red() const {
        // The fixture adds no SpriteRenderer itself; it appears below the controller with the
        // film, so this can be asked once a picture is shown.
        return controller->node()->inChildren<SpriteRenderer>()->sprite->texture->pixels()[0].r;
    }

    TestGame game;
    // Declared after game, since members are built in that order and the game should be up when
    // its data folder is asked for.
    const std::string file = Device::dataFolder() / "intro.mp4";
    Ref<VideoPlayerController> controller;
    Ref<SkipVideoButton> skip;
    int ends = 0;
};

}

TEST_F(VideoTest, playsToItsEndWhileTheGameStands) {
    // The game's time is held at 0 for the whole test, so the film has to run by real time.
    Lock stillness = Time::hold(0);
    controller->play(file);
    game.seconds(0.3);
    EXPECT_TRUE(controller->videoCamera->isEnabled());
    EXPECT_TRUE(skip->node()->isActive());
    // At 0.3 seconds the first picture is on. At 1.3 it is the third, which stands from 1.0 to
    // 1.5, and at 2.3 the film is over.
    EXPECT_EQ(red(), 50);
    game.seconds(1);
    EXPECT_EQ(red(), 150);
    game.seconds(1);
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(controller->isVideoPlaying());
    EXPECT_FALSE(controller->videoCamera->isEnabled());
    EXPECT_FALSE(skip->node()->isActive());
}

TEST_F(VideoTest, endsOnceWhenItIsSkippedOrCannotBePlayed) {
    controller->play(file);
    game.seconds(0.3);
    skip->onClick();
    // The second click finds nothing left to skip and must not tell the end again.
    skip->onClick();
    // Longer than the whole film, so an end that the skipped film still told by itself would be
    // counted.
    game.seconds(3);
    EXPECT_EQ(ends, 1);
    std::ofstream(file + ".txt") << "no video";
    // The first file does not exist, the second holds text instead of a film. Each has to tell an
    // end of its own, which makes 1 + 2 = 3.
    for (const char* other : {".missing", ".txt"}) {
        controller->play(file + other);
        game.seconds(0.2);
    }
    EXPECT_EQ(ends, 3);
    EXPECT_FALSE(controller->videoCamera->isEnabled());
}

TEST_F(VideoTest, aNewPlayerSeesTheStartVideoOnce) {
    auto start = SceneNode::create("Start")->add<StartVideoController>();
    auto build = CustomBuildSettings::instance();
    // The settings are shared, so the old value is kept and put back at the end.
    std::string before = std::exchange(build->startVideo, file);
    int seen = 0;
    // The first round shows the film, the second does not because it has been seen, and the forced
    // one shows it again: 1 + 0 + 1 = 2.
    for (bool isForced : {false, false, true}) {
        isForced ? start->showVideoForced() : start->showVideo();
        // True right after the call in the second round as well, where no film follows; it has to
        // turn false by itself later.
        EXPECT_TRUE(start->isPlaying());
        game.seconds(0.2);
        seen += controller->isVideoPlaying();
        // With the 0.2 before, this makes 2.7 seconds, enough for the film's two.
        game.seconds(2.5);
        EXPECT_FALSE(start->isPlaying());
    }
    EXPECT_EQ(seen, 2);
    build->startVideo = before;
}

TEST(ShippedVideoTest, coversTheLobbyAndCanBeSkipped) {
    Options options = TestGame::withContent();
    options.display = Display::Picture;
    TestGame game(options);
    Scenes::load("Logo");
    game.seconds(3);
    std::string file = Device::dataFolder() / "intro.mp4";
    writeFilm(file);
    auto controller = D::i<VideoPlayerController>();
    ASSERT_TRUE(controller);
    controller->play(file);
    game.seconds(0.3);
    auto screen = Screen::capture();
    // The pixels lie row by row: (1279, 719) is 719 * 1280 + 1279 = 921599, the last of 921600.
    // The first picture's red in three corners shows that nothing of the lobby peeps out there.
    for (Vec2 corner : {Vec2(0, 0), {1279, 719}, {0, 719}})
        EXPECT_EQ(screen->pixels()[size_t(corner.y) * 1280 + size_t(corner.x)], (Pixel{50, 0, 0, 255}));
    // Goes through the simulated input instead of calling onClick, so it also proves that a finger
    // reaches the button while the film covers the lobby.
    Input::simulate().tap(controller->node()->at("Screen/Skip/SecondButton"));
    game.seconds(0.3);
    EXPECT_FALSE(controller->isVideoPlaying());
    EXPECT_EQ(Scenes::activeName(), "Lobby");
}

}
