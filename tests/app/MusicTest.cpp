/*
 * Runs the whole game and checks which tracks play in the lobby and in levels, then records it to
 * a file to check the switches for music and sound. The fixture's seconds moves the game on frame
 * by frame and measures silence on the way, so time has to pass through it and not through game
 * directly, or gaps go unnoticed. heard names the playing tracks, which the tests compare with the
 * one tune they expect.
 */
#include "app/GameSceneLoader.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/IGameSceneLoader.h"
#include "models/catalogue/LvlModel.h"
#include "presentation/scenarios/LoseScenario.h"
#include "tests/support/TestGame.h"
#include "ui/sound/AudioManager.h"
#include "ui/sound/SceneMusicContainer.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// The whole game, and what of its music is heard.
class MusicTest : public testing::Test {
protected:
    void SetUp() override {
        Scenes::load("Preloader");
        seconds(3);
    }
    // What plays, in the order of the playlists.
    std::vector<std::string> heard() const {
        std::vector<std::string> heard;
        for (auto& playList : Scenes::find<SceneMusicContainer>()->playlists)
            for (auto& track : playList.tracks)
                if (track->isPlaying()) heard.push_back(track->shortName);
        return heard;
    }
    void seconds(double seconds) {
        // Two tracks may overlap while one gives way to the other, three may not. Silence adds up
        // over frames in a row: 32 silent ones make 0.5 seconds, and one with music sets it back
        // to 0. Frames without a music container are left out.
        for (int frame = 0; frame < seconds * 64; frame++) {
            game.frames(1);
            auto music = Scenes::find<SceneMusicContainer>();
            if (!music) continue;
            auto now = heard();
            EXPECT_LE(now.size(), 2u);
            silence_ = now.empty() ? silence_ + 1 / 64.0 : 0;
            longestSilence_ = std::max(longestSilence_, silence_);
        }
    }

    TestGame game{TestGame::withContent()};
    double silence_ = 0, longestSilence_ = 0;
};

using Names = std::vector<std::string>;

}

TEST_F(MusicTest, followsAWholeRoundWithoutAGap) {
    // Static, so it would outlast this game; the Lock sets it back for the tests that follow.
    GameSceneLoader::hasNoLessons = true; // they would hold up the end
    Lock lessons([] { GameSceneLoader::hasNoLessons = false; });
    EXPECT_EQ(heard(), Names{"lobby_day"});
    // Forgets the silence before the first tune, which isn't a gap between two.
    longestSilence_ = 0;
    auto scenes = D::i<IGameSceneLoader>();
    for (int round = 0; round < 3; round++) {
        scenes->loadLevel(scenes->nextLevel());
        seconds(6);
        EXPECT_EQ(heard(), Names{"level_beach"});
        auto session = S::di<FMInGameCycleController>();
        session->win();
        seconds(2.5);
        EXPECT_EQ(heard(), Names{"prewin"});
        session->winToWin();
        seconds(3);
        EXPECT_EQ(heard(), Names{"level_beach"}) << "the popup holds the game's time";
        scenes->loadLobby();
        seconds(5);
        EXPECT_EQ(heard(), Names{"lobby_day"});
    }
    EXPECT_LT(longestSilence_, 0.5);
    EXPECT_TRUE(AudioManager::instance()->soundController().play("ButtonClick"));
}

TEST_F(MusicTest, eachPlaceHasATuneOfItsOwn) {
    GameSceneLoader::hasNoLessons = true;
    Lock lessons([] { GameSceneLoader::hasNoLessons = false; });
    auto levels = D::i<AbstractGEManager>()->getModelManager();
    for (auto [level, tune] : {std::pair("17", "level_cove"),
                               {"32", "level_festival"},
                               {"47", "level_harbour"},
                               {"62", "level_river"},
                               {"77", "level_home"}}) {
        // Goes from one level straight to the next, without the lobby between, so each tune also
        // has to replace the one before.
        D::i<IGameSceneLoader>()->loadLevel(levels->getModel<LvlModel>(level));
        seconds(5);
        EXPECT_EQ(heard(), Names{tune});
    }
}

// What is recorded of three seconds, as the loudest sample.
static int loudestOf(bool music, bool sound) {
    std::string file = testing::TempDir() + "switches_" + std::to_string(getpid()) + ".wav";
    Options options = TestGame::withContent();
    options.record = file;
    {
        // Has a block of its own, so that the game is gone and done with the recording before the
        // file is read.
        TestGame game(options);
        Scenes::load("Preloader");
        game.frames(2);
        auto settings = ComponentProvider::registerInSingleScope<GameSettings>();
        settings->setMusic(music);
        settings->setSound(sound);
        game.seconds(3);
        AudioManager::instance()->soundController().play("win");
        game.seconds(1);
    }
    auto written = Files::read(file);
    std::filesystem::remove(file);
    int loudest = 0;
    // Skips the 44 bytes of the WAV header and reads samples of two bytes; a lone last byte is
    // left out. A file that can't be read gives 0, just as silence does, so it takes the checks
    // for more than 500 to show that recording works.
    for (size_t at = 44; written && at + 1 < written->size(); at += 2) {
        int16_t sample = 0;
        std::memcpy(&sample, &(*written)[at], sizeof sample);
        // Taken as int, because the counterpart of -32768 doesn't fit into 16 bits.
        loudest = std::max(loudest, std::abs(int(sample)));
    }
    return loudest;
}

TEST(SoundSwitches, offIsSilence) {
    EXPECT_EQ(loudestOf(false, false), 0);
    EXPECT_GT(loudestOf(true, false), 500);
    EXPECT_GT(loudestOf(false, true), 500);
}

}
