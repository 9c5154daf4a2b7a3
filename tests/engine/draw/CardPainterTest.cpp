#include "engine/draw/CardPainter.h"
#include "engine/draw/SoftPainter.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

void paint(Painter& painter) {
    Picture disc(64, 64);
    for (int y = 0; y < 64; y++)
        for (int x = 0; x < 64; x++) {
            float inside = 30 - std::hypot(float(x) - 31.5f, float(y) - 31.5f);
            disc.pixels()[y * 64 + x] = {uint8_t(x * 4), uint8_t(y * 4), 200,
                                         uint8_t(std::clamp(inside, 0.f, 1.f) * 255)};
        }
    painter.begin({0.2f, 0.3f, 0.4f});
    Rect all(0, 0, 64, 64);
    painter.draw(disc, all, {{10, 20}, {64, 0}, {0, 64}}, whiteInk);
    painter.draw(disc, all, {{80, 20}, {24, 10}, {-10, 24}}, inkOf({1, 0.5f, 1, 0.5f}));
    painter.draw(disc, {0, 0, 32, 64}, {{110, 20}, {30, 0}, {0, 60}}, inkOf({1, 1, 1, 0.6f}, Blend::Add));
    painter.clip({20, 90, 50, 20});
    painter.fill({0, 80, 200, 25}, inkOf({1, 0, 0}));
    painter.clipNothing();
    MeshCorner corners[] = {
        {{100, 90}, {0, 0}, 0xff0000ff}, {{150, 90}, {1, 0}}, {{120, 118}, {0, 1}, 0xff00ff00}};
    constexpr int triangle[] = {0, 1, 2};
    painter.draw(nullptr, corners, triangle);
}

}

// The two painters are two ways to the same picture.
TEST(CardPainter, drawsLikeTheSoftPainter) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "the graphics driver loses memory of its own";
#endif
    auto card = CardPainter::makeHidden(160, 120);
    if (!card) GTEST_SKIP() << "there is no graphics card, not even a simulated one";
    SoftPainter soft(160, 120);
    paint(*card);
    paint(soft);
    Picture a = card->capture(), b = soft.capture();
    ASSERT_EQ(a.width, 160);
    int different = 0; // at the edges of turned shapes the two may choose another pixel
    for (size_t i = 0; i < a.pixels().size(); i++) {
        Pixel p = a.pixels()[i], q = b.pixels()[i];
        different += std::max({std::abs(p.r - q.r), std::abs(p.g - q.g), std::abs(p.b - q.b)}) > 6;
    }
    EXPECT_LT(different, 50) << "of 19200 pixels";
    card->end();
}

}
