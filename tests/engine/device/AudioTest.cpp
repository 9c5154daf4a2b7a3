#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/AudioSource.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

// Silence, 8 bits a sample, 1000 samples a second.
Bytes wave(int samples) {
    std::string text = "RIFF....WAVEfmt ";
    auto number = [&](uint32_t n, int size) { text.append(reinterpret_cast<char*>(&n), size); };
    number(16, 4), number(1, 2), number(1, 2), number(1000, 4), number(1000, 4), number(1, 2), number(8, 2);
    text += "data";
    number(samples, 4);
    text.append(samples, '\x80');
    return {text.begin(), text.end()};
}

TEST(AudioClip, knowsItsLengthAndRefusesOtherFiles) {
    TestEngine engine;
    EXPECT_EQ(AudioClip::fromFile(wave(1500))->length(), 1.5);
    EXPECT_FALSE(AudioClip::fromFile({'R', 'I', 'F', 'F'}));
    Bytes cut = wave(1500);
    cut.resize(500);
    EXPECT_LT(AudioClip::fromFile(cut)->length(), 0.5);
}

TEST(AudioSource, playsForTheLengthOfItsClip) {
    TestEngine engine;
    auto source = SceneNode::create("radio")->add<AudioSource>();
    source->play();
    EXPECT_FALSE(source->isPlaying()) << "there is no clip";
    source->clip = AudioClip::fromFile(wave(1000));
    source->play(0.5);
    EXPECT_TRUE(source->isPlaying());
    engine.seconds(1);
    source->pause();
    engine.seconds(5);
    EXPECT_FALSE(source->isPlaying());
    source->resume();
    engine.seconds(0.25);
    EXPECT_TRUE(source->isPlaying());
    engine.seconds(0.5);
    EXPECT_FALSE(source->isPlaying());
    source->loop = true;
    source->play();
    engine.seconds(3);
    EXPECT_TRUE(source->isPlaying());
    source->node()->setActive(false);
    EXPECT_FALSE(source->isPlaying());
}

TEST(Mixer, recordsInStepWithTheGame) {
    std::string file = testing::TempDir() + "recorded_" + std::to_string(getpid()) + ".wav";
    {
        Options options = Options::test();
        options.record = file;
        TestEngine engine(options);
        std::vector<std::string> lines;
        Action<std::string, std::string, Log::Level> listener(
            [&](const std::string& text, const std::string&, Log::Level) { lines.push_back(text); });
        Log::received.add(listener);
        auto source = SceneNode::create("radio")->add<AudioSource>();
        Bytes damaged = wave(1000);
        damaged[20] = 77; // no known format
        source->clip = AudioClip::fromFile(damaged);
        source->play();
        source->play();
        engine.seconds(0.5);
        EXPECT_EQ(lines.size(), 1u) << "a damaged sound is told of once";
        Bytes loud = wave(1000);
        std::fill(loud.end() - 1000, loud.end(), 192);
        source->clip = AudioClip::fromFile(loud);
        source->play();
        engine.seconds(2);
        Log::received.remove(listener);
    }
    auto written = Files::read(file);
    std::filesystem::remove(file);
    ASSERT_TRUE(written);
    auto at = [&](double second) { // the left sample
        int16_t sample = 0;
        std::memcpy(&sample, &(*written)[44 + size_t(second * SoundReader::rate) * 4], sizeof sample);
        return sample / 32768.0;
    };
    EXPECT_EQ(written->size(), 44 + size_t(2.5 * SoundReader::rate) * 4);
    EXPECT_EQ(at(0.45), 0);
    EXPECT_NEAR(at(0.55), 0.5, 0.01);
    EXPECT_NEAR(at(1.4), 0.5, 0.01);
    EXPECT_EQ(at(1.6), 0);
}

}
