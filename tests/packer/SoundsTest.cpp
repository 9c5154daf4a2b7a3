/*
 * Takes sounds through the packer and back: a test writes YAML scores, sounds or clips into a
 * content folder, packs them, and either opens the result in a test engine to measure the decoded
 * samples or compares the errors with the lines they should name. The march is the shared score,
 * used once as it stands and once with mistakes put into it. One test needs no files and plays the
 * sound font directly from many threads.
 */
#include "engine/assets/Assets.h"
#include "engine/device/SoundReader.h"
#include "packer/Loudness.h"
#include "packer/SoundFont.h"
#include "tests/packer/ContentFolder.h"

#include <thread>

namespace packer {

namespace {

class SoundsTest : public testing::Test, public ContentFolder {
protected:
    void SetUp() override { write("project.yaml", "scenes: []\n"); }

    // Reads into a buffer 100 frames longer than the clip says it is, then cuts it to what the
    // reader delivered, so a clip that decodes too long shows in the size. Only the left channel
    // is kept.
    Samples decode(const std::string& path) {
        auto clip = engine::Assets::load<engine::AudioClip>(path);
        std::vector<engine::SoundFrame> frames(size_t(clip->length() * sampleRate + 100));
        frames.resize(engine::SoundReader::open(*clip)->read(frames));
        Samples left;
        for (auto& frame : frames) left.push_back(frame.left);
        return left;
    }
};

constexpr const char* march = R"(score: march
beats: 120
players:
  tune: {instrument: marimba, low: c4}
  uke: {instrument: ukulele}
  hands: {instrument: hands}
parts:
  A:
    chords: C6 | G7
    tune:   g4 e - (c5)
          | 1 2 g4+b!
    uke:    x u
  B: {like: A, hands: b . t s, dynamics: p f}
order: [A, B]
)";

}

TEST_F(SoundsTest, aLoopHasTheLengthOfItsBarsAndRingsOnOverItsBeginning) {
    write("resources/music/march.score.yaml", march);
    EXPECT_EQ(pack(), "project.yaml\nresources/music/march.score.yaml");
    engine::TestEngine engine(options());
    Samples sound = decode("music/march");
    // A and B have two bars each; four bars of 4 beats are 16 beats, which at 120 a minute last 8
    // seconds. B therefore begins at second 4.
    EXPECT_EQ(sound.size(), 8 * sampleRate) << "16 beats, to the sample";
    EXPECT_NEAR(Loudness(sound, sound).whole(), -19, 1);
    auto parts = engine::Assets::load<engine::AudioClip>("music/march")->parts;
    ASSERT_EQ(parts.size(), 2);
    EXPECT_EQ(parts[0], 0);
    EXPECT_NEAR(parts[1], 4, 0.02);
    Samples beginning(sound.begin(), sound.begin() + 200);
    EXPECT_GT(std::abs(*std::ranges::max_element(beginning)), 0.001);
}

TEST_F(SoundsTest, mistakesInAScoreNameTheirLine) {
    std::string text = march;
    auto replace = [&](const std::string& from, const std::string& to) {
        text = engine::Text::replace(text, from, to);
    };
    // No replacement adds or removes a line, so the errors name the march's own lines. Five
    // entries are too many for bar 2, while the three it had were accepted.
    replace("instrument: ukulele", "instrument: banjo");
    replace("1 2 g4+b!", "1 2 g4+b! - -");
    replace("b . t s", "b . t q");
    replace("g4 e - (c5)", "g4 e - c1");
    replace("C6 | G7", "C6 | H7");
    replace("[A, B]", "[A, B, C]");
    write("resources/music/march.score.yaml", text);
    expectErrors({"march.score.yaml:5: instrument: wanted one of ukulele, marimba",
                  "march.score.yaml:9: unknown chord H7", "march.score.yaml:10: no marimba is as low as c1",
                  "march.score.yaml:11: bar 2 has 5 entries",
                  "march.score.yaml:13: the instrument hands doesn't know q",
                  "march.score.yaml:14: there is no part C"});
}

TEST_F(SoundsTest, effectsAreEquallyLoudAndMayUseInstruments) {
    write("resources/sounds/knock.sound.yaml",
          "sound: knock\nnotes: [{seconds: 0.05, wave: Noise, volume: [0.01, 0]}]\n");
    write("resources/sounds/bell.sound.yaml",
          "sound: bell\nheard: often\nnotes: [{play: glass c6, volume: 2}, {at: 0.1, play: hands b}]\n");
    pack();
    {
        // Lives only in this block, so the engine is gone before the bell's file is written anew.
        engine::TestEngine engine(options());
        Samples knock = decode("sounds/knock"), bell = decode("sounds/bell");
        EXPECT_NEAR(Loudness(knock, knock).loudest(), -18, 0.1);
        EXPECT_NEAR(Loudness(bell, bell).loudest(), -24, 0.1);
    }
    write("resources/sounds/bell.sound.yaml",
          "sound: bell\nnotes:\n  - {play: glass c2}\n  - {play: gong c5}\n");
    expectErrors(
        {"bell.sound.yaml:3: the glass doesn't have c2", "bell.sound.yaml:4: play: wanted an instrument"});
}

// Each thread of the packer has instruments of its own. Many more than the machine has show it each time.
TEST_F(SoundsTest, instrumentsSoundAlikeHoweverManyPlayAtOnce) {
    std::array<StereoSound, 64> sounds;
    {
        // The threads are joined where this block ends, so the comparison after it reads finished
        // sounds. Each thread writes only its own element.
        std::vector<std::jthread> players;
        for (auto& sound : sounds)
            players.emplace_back([&sound] { sound = SoundFont().play({0, 12}, 60, 0.5, 0.2); });
    }
    for (auto& sound : sounds) EXPECT_TRUE(sound.left == sounds[0].left);
}

TEST_F(SoundsTest, aSoundThatNobodyHasIsAnError) {
    write("resources/sounds/knock.sound.yaml", "sound: knock\nnotes: [{play: hands t}]\n");
    write("resources/animators/door.clip.yaml",
          "clip: door\nevents:\n  - [0.1, Play, knock]\n  - [0.2, Play, creak]\n");
    expectErrors({"door.clip.yaml:4: no sound is called creak"});
}

}
