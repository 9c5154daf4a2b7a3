/*
 * Drives the music controller through a running game with silent clips and reads back what plays
 * as text such as "day 0.4, night 0.4". Before a test the fixture registers two playlists, and the
 * first one becomes the current one, in which tracks are looked up. The tests then alternate calls
 * with steps of time, because a ducking mix takes about two seconds from one piece to the next.
 * The lobby tests add a component that chooses the piece itself, by the time of day or on request.
 */
#include "core/ports/IDayTime.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/WaveFile.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"
#include "ui/sound/LobbyPlaylistController.h"
#include "ui/sound/SceneMusicContainer.h"
#include "ui/sound/SimpleSound.h"

namespace game {

class Sky : public Scriptlet, public virtual IDayTime {
public:
    bool isDay() const override { return isDay_; }
    void registerRuntimeMaterial(Ref<Material>) override {}
    void setDay(bool isDay) {
        // The flag changes before the event is raised, so a listener that asks isDay() gets the
        // new value.
        isDay_ = isDay;
        (isDay ? dayStarted : nightStarted).raise();
    }
    static void describe(Describe<Sky>&);

private:
    bool isDay_ = true;
};
DESCRIBE(Sky) { d.base<Scriptlet>(); }

namespace {

class MusicControllerTest : public testing::Test {
protected:
    void SetUp() override {
        list->name = "island";
        for (auto name : {"day", "night", "storm"}) list->tracks.push_back(makeTrack(name));
        other->name = "sea";
        other->tracks = {makeTrack("waves")};
        music().registerPlaylist(list);
        music().registerPlaylist(other);
    }
    // Builds a looping track from 4410 zero samples of two bytes, hence the 8820. The loop keeps
    // it playing however long a test runs, and 0.8 is the full volume that the expected texts
    // show.
    Ref<AbstractSound> makeTrack(const std::string& name) {
        Bytes file = WaveFile::header(1, 4410);
        file.resize(file.size() + 8820);
        auto node = SceneNode::create(name);
        auto source = node->add<AudioSource>();
        source->clip = AudioClip::fromFile(file);
        source->volume = 0.8f;
        source->loop = true;
        return node->add<SimpleSound>();
    }
    MusicController& music() { return AudioManager::instance()->musicController(); }
    // The volumes of what plays, like "day 0.8".
    std::string heard() {
        std::string heard;
        for (auto& playList : {list, other})
            for (auto& track : playList->tracks)
                if (track && track->isPlaying())
                    heard += (heard.empty() ? "" : ", ") + track->shortName + " " +
                             Text::format("{0:0.0}", track->volume());
        return heard;
    }

    // Members are destroyed in reverse order, so the game, declared first, outlives the playlists.
    TestGame game;
    std::shared_ptr<PlayList> list = std::make_shared<PlayList>(), other = std::make_shared<PlayList>();
};

}

TEST_F(MusicControllerTest, onePieceMeltsIntoTheNextAlsoWhileTimeStandsStill) {
    music().playDuckingMix("day");
    EXPECT_EQ(heard(), "day 0.8") << "nothing played: it starts at once";
    // Held to the end of the test, so the mix must run on unscaled time. After one of its two
    // seconds both pieces stand at half of 0.8.
    Lock hold = Time::hold(0);
    music().playDuckingMix("night");
    game.seconds(1);
    EXPECT_EQ(heard(), "day 0.4, night 0.4");
    game.seconds(1.1);
    EXPECT_EQ(heard(), "night 0.8");
    EXPECT_EQ(music().currentSound()->shortName, "night");
    music().playDuckingMix("night");
    game.seconds(3);
    EXPECT_EQ(heard(), "night 0.8") << "what plays already plays on";
}

TEST_F(MusicControllerTest, aSwitchDuringASwitchLeavesNoThirdPiece) {
    music().play("day");
    music().playDuckingMix("night");
    // A quarter of the mix: day is down to 0.6 and night up to 0.2, so the next switch drops
    // night.
    game.seconds(0.5);
    music().playDuckingMix("storm");
    EXPECT_EQ(heard(), "day 0.6, storm 0.0") << "of the first two the louder one goes on";
    game.seconds(1.5);
    music().playDuckingMix("day");
    // Had day begun again from zero, a tenth of a second would have brought it to about 0.04,
    // shown as 0.0.
    game.seconds(0.1);
    EXPECT_EQ(heard(), "day 0.2, storm 0.6") << "it comes back from where it was";
    game.seconds(2.1);
    EXPECT_EQ(heard(), "day 0.8");

    // The index goes 0, 1, 2 and round again, so the piece changes every time. The waits of 1, 14,
    // 27 and up to 137 frames cut the mixes at different points. One comma means two pieces, the
    // most that may sound together.
    for (int round = 0; round < 40; round++) {
        music().playDuckingMix(list->tracks[size_t(round * 7 % 3)]->shortName);
        game.frames(1 + round * 13 % 140);
        EXPECT_LE(std::ranges::count(heard(), ','), 1);
        EXPECT_NE(heard(), "");
    }
    music().play("storm");
    game.seconds(3);
    EXPECT_EQ(heard(), "storm 0.8");
}

TEST_F(MusicControllerTest, playlistsChangeWithoutATrackAndGoWithTheirScene) {
    music().play("waves");
    EXPECT_EQ(heard(), "") << "the first playlist is the current one";
    music().play("day");
    EXPECT_TRUE(music().trySwitchPlaylist("sea"));
    EXPECT_FALSE(music().trySwitchPlaylist("moon"));
    EXPECT_EQ(heard(), "day 0.8");
    auto namesake = std::make_shared<PlayList>();
    namesake->name = "sea";
    // Playlists are told apart by object and not by name, so the registered "sea" stays.
    music().unregisterPlaylist(namesake);
    music().play("waves");
    EXPECT_EQ(heard(), "waves 0.8");
    music().unregisterPlaylist(other);
    EXPECT_EQ(heard(), "");
    EXPECT_FALSE(music().currentPlaylist());
}

TEST_F(MusicControllerTest, aPieceThatTakesTurnsBeginsWithItsNextPartEachTime) {
    auto day = list->tracks[0].as<SimpleSound>();
    day->takesTurns = true;
    day->source->clip->parts = {0, 0.1f};
    std::vector<size_t> begun;
    for (int level = 0; level < 3; ++level) {
        music().play("day");
        game.frames(2);
        begun.push_back(day->source->part);
        music().play("night");
        game.frames(2);
    }
    // The part counts on past the two parts of the clip and is not wrapped to its length.
    EXPECT_EQ(begun, (std::vector<size_t>{1, 2, 3})) << "which comes next";
}

TEST_F(MusicControllerTest, aVideoMutesItAndGivesItBackAsItWas) {
    auto video = SceneNode::create("video");
    music().muteTemporary(video);
    EXPECT_TRUE(list->tracks[0]->mute());
    auto settings = D::i<GameSettings>();
    // The setting changes while the video mutes the music. Ending the video must then follow the
    // new setting, not the state from before it.
    settings->setMusic(false);
    music().unmuteTemporary(video);
    EXPECT_TRUE(list->tracks[0]->mute());
    settings->setMusic(true);
    EXPECT_FALSE(list->tracks[0]->mute());
}

TEST_F(MusicControllerTest, fadesAPlaylistWithTheGamesTime) {
    music().fade("island", 0, 2);
    game.seconds(1);
    EXPECT_NEAR(list->volume(), 0.4, 0.02);
    game.seconds(1.1);
    EXPECT_EQ(list->volume(), 0);
    // An unknown playlist is passed over, and the faded one keeps its volume.
    music().fade("moon", 1, 1);
    game.seconds(1.1);
    EXPECT_EQ(list->volume(), 0);
}

TEST_F(MusicControllerTest, byNightTheLobbyHasAnotherPiece) {
    SceneNode::create("registry")->add<SceneComponentProvider>();
    auto sky = SceneNode::create("sky")->add<Sky>();
    SceneComponentProvider::registerComponent<IDayTime>(sky);
    auto lobby = SceneNode::create("lobby")->add<LobbyPlaylistController>();
    lobby->playListName = "island";
    lobby->trackName = "day";
    lobby->nightTrackName = "night";
    game.frames(7);
    sky->setDay(false);
    game.seconds(2.1);
    EXPECT_EQ(heard(), "night 0.8");
    lobby->switchPlaylist("sea", true);
    game.seconds(2.1);
    // Daybreak must not bring the lobby's own piece back while a playlist asked for by
    // switchPlaylist is in force.
    sky->setDay(true);
    game.seconds(2.1);
    EXPECT_EQ(heard(), "waves 0.8") << "whoever chose it gives it back";
}

TEST_F(MusicControllerTest, theLobbyPlaysItsOwnPieceUnlessAskedForAnother) {
    auto lobby = SceneNode::create("lobby")->add<LobbyPlaylistController>();
    lobby->playListName = "island";
    lobby->trackName = "day";
    game.frames(7);
    EXPECT_EQ(heard(), "day 0.8");
    lobby->switchPlaylist("sea", true);
    game.seconds(2.1);
    EXPECT_EQ(heard(), "waves 0.8");
    lobby->switchPlaylist("", true);
    game.seconds(2.1);
    EXPECT_EQ(heard(), "day 0.8");
}

}
