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

}
