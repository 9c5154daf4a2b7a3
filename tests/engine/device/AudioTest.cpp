#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/device/AudioSource.h"
#include "tests/support/TestEngine.h"

#include <SDL2/SDL.h>
#include <gtest/gtest.h>

// A sound card that can be taken away.
static struct {
    bool isThere = true;
    SDL_AudioCallback ask = nullptr; // while the game has it
} card;
extern "C" {
SDL_AudioDeviceID SDL_OpenAudioDevice(const char*, int, const SDL_AudioSpec* wanted, SDL_AudioSpec*, int) {
    if (card.isThere) card.ask = wanted->callback;
    return card.isThere;
}
void SDL_PauseAudioDevice(SDL_AudioDeviceID, int) {}
void SDL_CloseAudioDevice(SDL_AudioDeviceID) { card.ask = nullptr; }
SDL_AudioStatus SDL_GetAudioDeviceStatus(SDL_AudioDeviceID) {
    return card.isThere ? SDL_AUDIO_PLAYING : SDL_AUDIO_STOPPED;
}
}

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

TEST(Mixer, playsOnWhenAHeadsetIsThereAgain) {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    Options options = Options::test();
    options.display = Display::Window;
    options.width = options.height = 64;
    options.sound = true;
    TestEngine engine(options);
    Bytes rising = wave(10000); // ever louder
    for (size_t i = 0; i < 10000; ++i) rising[rising.size() - 10000 + i] = uint8_t(128 + i / 100);
    auto music = SceneNode::create("music")->add<AudioSource>();
    music->clip = AudioClip::fromFile(rising);
    music->role = SoundRole::Music;
    music->play();
    auto heard = [&] {
        std::array<SoundFrame, 4800> frames{};
        if (card.ask) card.ask(nullptr, reinterpret_cast<Uint8*>(frames.data()), sizeof frames);
        return frames.back().left;
    };
    EXPECT_NEAR(heard(), 0.01, 0.01);
    card.isThere = false;
    engine.seconds(5);
    EXPECT_EQ(heard(), 0);
    card.isThere = true;
    engine.seconds(2);
    EXPECT_NEAR(heard(), 0.48, 0.01) << "of the sixth second";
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
