#include "engine/draw/FramePace.h"

#include "engine/base/Random.h"

#include <gtest/gtest.h>

namespace engine {

// On a screen that shows a new picture so often: for how many of these it shows each of 600 frames, and how often that
// happens. A frame takes up to two thirds of a picture's time, the system ends a wait up to a millisecond late, and now and
// then something is saved after a picture was shown.
static std::map<int, int> picturesOfFrames(FramePace pace) {
    Random chance(1);
    std::map<int, int> found;
    double begin = 0;
    for (int frame = 0, last = 0; frame < 600; ++frame) {
        double drawn = begin + chance.range(0.1f, 0.67f) / float(pace.screen);
        int picture = int(std::ceil(drawn * pace.screen));
        double shown = picture / double(pace.screen) - begin;
        if (frame > 0) ++found[picture - last];
        last = picture;
        double saved = shown + (frame % 20 ? 1e-6 : 0.2 / pace.screen), seconds = pace.seconds(shown);
        begin += seconds > saved ? seconds + chance.range(0.f, 0.001f) : saved;
    }
    return found;
}

TEST(FramePace, showsEachFrameEquallyLong) {
    for (auto [screen, pictures] :
         {std::pair{59, 1}, {60, 1}, {75, 1}, {90, 1}, {120, 2}, {144, 2}, {165, 3}, {240, 4}})
        EXPECT_EQ(picturesOfFrames({.screen = screen}), (std::map<int, int>{{pictures, 599}})) << screen;
    EXPECT_EQ(picturesOfFrames({.target = 30, .screen = 60}), (std::map<int, int>{{2, 599}}));
    EXPECT_EQ(picturesOfFrames({.target = 1000, .screen = 60}), (std::map<int, int>{{1, 599}}));
}

TEST(FramePace, aLongFrameCostsNoPictureMoreThanItTakes) {
    for (auto [shown, next] : {std::pair{1, 4}, {2, 4}, {4, 4}, {5, 5}})
        EXPECT_DOUBLE_EQ(FramePace{.screen = 240}.seconds(shown / 240.), next / 240.) << shown;
}

TEST(FramePace, keepsTheTimeWhereNoCardWaits) {
    EXPECT_DOUBLE_EQ(FramePace{.target = 50}.seconds(0.004), 0.02);
    EXPECT_DOUBLE_EQ((FramePace{.target = 50, .screen = 60}.seconds(-0.1)), 0.02) << "a hidden window";
    EXPECT_DOUBLE_EQ((FramePace{.target = 50, .screen = 60}.seconds(0.004)), 0.8 / 60)
        << "a card that doesn't wait";
}

}
