#include "engine/device/SoundMix.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

// A tone or, at 0 hertz, an even value.
class Tone : public SoundReader {
public:
    Tone(float volume, double seconds, float hertz = 0)
        : volume_(volume), hertz_(hertz), length_(size_t(seconds * rate)) {}

    size_t read(std::span<SoundFrame> frames) override {
        size_t count = std::min(frames.size(), length_ - at_);
        for (size_t i = 0; i < count; i++, at_++) {
            float value = volume_ * std::cos(2 * 3.14159265f * hertz_ * float(at_) / rate);
            frames[i] = {value, value};
        }
        return count;
    }
    void seek(size_t frame) override { at_ = frame; }

private:
    float volume_, hertz_;
    size_t length_, at_ = 0;
};

class SoundMixTest : public testing::Test {
protected:
    SoundMix::Voice play(float volume, double seconds, SoundMix::Start start = {}, float hertz = 0) {
        return mix.play(std::make_unique<Tone>(volume, seconds, hertz), std::move(start));
    }
    std::vector<float> hear(double seconds) {
        std::vector<SoundFrame> frames(size_t(seconds * SoundReader::rate));
        mix.read(frames);
        std::vector<float> heard;
        for (auto& frame : frames) heard.push_back(frame.left);
        return heard;
    }
    static float largestStep(const std::vector<float>& heard) {
        float step = 0;
        for (size_t i = 1; i < heard.size(); i++) step = std::max(step, std::abs(heard[i] - heard[i - 1]));
        return step;
    }

    SoundMix mix;
};

}

TEST_F(SoundMixTest, aPieceThatBeginsInItsMiddleDoesntClickAndGoesRound) {
    constexpr float half = 0.5f;
    play(half, 1, {.loop = true, .role = SoundRole::Music, .from = 0.9f});
    auto heard = hear(0.2);
    EXPECT_LT(largestStep(heard), 0.01f);
    EXPECT_NEAR(heard[size_t(0.05 * SoundReader::rate)], half, 0.01);
    EXPECT_NEAR(heard.back(), half, 0.01);
    play(0.1f, 1, {.from = 0.9f});
    EXPECT_NEAR(hear(0.2).back(), half, 0.01) << "the one that is no loop is over";
}

TEST_F(SoundMixTest, theNewestFourOfAKindAreHeard) {
    for (float volume : {0.01f, 0.02f, 0.04f, 0.08f, 0.16f}) play(volume, 1, {.kind = "burst"});
    play(0.32f, 1, {.kind = "bell"});
    auto heard = hear(0.1);
    EXPECT_NEAR(heard[100], 0.63, 0.01);
    EXPECT_NEAR(heard[size_t(0.022 * SoundReader::rate)], 0.62, 1e-5) << "the oldest is gone within 20 ms";
}

TEST_F(SoundMixTest, nothingClicksWhenItStopsPausesOrChanges) {
    auto voice = play(0.5f, 10);
    hear(0.1);
    float step = 0;
    for (auto change : std::initializer_list<std::function<void()>>{
             [&] { mix.setVolume(voice, 0.2f); }, [&] { mix.pause(voice); }, [&] { mix.resume(voice); },
             [&] { play(0, 1, {.role = SoundRole::Jingle}); }, [&] { mix.stop(voice); }}) {
        change();
        step = std::max(step, largestStep(hear(0.1)));
    }
    EXPECT_LT(step, 0.002);
    EXPECT_EQ(hear(0.01).back(), 0);
}

TEST_F(SoundMixTest, musicStepsBackForAJingle) {
    play(0.4f, 1, {.loop = true, .role = SoundRole::Music});
    EXPECT_NEAR(hear(0.1).back(), 0.4, 1e-5);
    play(0, 1, {.role = SoundRole::Jingle});
    EXPECT_NEAR(hear(0.12).back(), 0.1, 0.001);
    EXPECT_NEAR(hear(0.87).back(), 0.1, 0.001);
    EXPECT_NEAR(hear(0.85).back(), 0.4, 0.001);
}

TEST_F(SoundMixTest, aLoopHasNoSeam) {
    play(0.5f, 1, {.loop = true}, 441);
    hear(0.1); // its beginning
    EXPECT_LT(largestStep(hear(3.5)), 0.5 * 2 * 3.1416 * 441 / SoundReader::rate + 1e-4);
}

TEST_F(SoundMixTest, theSumNeverReachesFullScale) {
    for (int i = 0; i < 20; i++) play(0.3f, 1, {.kind = std::to_string(i)}, float(100 + 37 * i));
    float peak = 0;
    for (float value : hear(1.5)) peak = std::max(peak, std::abs(value));
    EXPECT_LT(peak, 0.8913) << "-1 dB";
    EXPECT_GT(peak, 0.8);
    EXPECT_GT(mix.limitedShare(), 0.1);
    hear(1);
    play(0.5f, 1);
    EXPECT_NEAR(hear(0.5).back(), 0.5, 0.001) << "the limiter lets go again";
}

}
