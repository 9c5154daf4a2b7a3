/*
 * Paints into memory with SoftPainter and compares the captured pixels with values worked out by
 * hand or with a second painting. A frame goes from begin(), which fills the background, through
 * the drawing calls to end(), and capture() gives the picture as it is at that moment. Pictures
 * drawn again in later frames may come from a store of prepared ones, which is why several tests
 * repeat the same frame: what comes from the store must look like what was painted directly.
 */
#include "engine/draw/SoftPainter.h"
#include "engine/base/Workers.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

constexpr Colour black{0, 0, 0}, pureRed{1, 0, 0};

Picture chequered(int width, int height) {
    Picture picture(width, height);
    // Both products wrap at 256, so neighbouring pixels differ and a picture shifted by one pixel
    // is noticed.
    for (int i = 0; i < width * height; i++)
        picture.pixels()[i] = {uint8_t(i * 37), uint8_t(i * 11), 99, 255};
    return picture;
}

Rect whole(const Picture& picture) { return {0, 0, float(picture.width), float(picture.height)}; }

// A placement is a corner and the two edges that leave it, here along the axes.
Placement upright(Vec2 corner, Vec2 size) { return {corner, {size.x, 0}, {0, size.y}}; }

// Captures the whole picture for one pixel, which is fine for a few places but not for a loop over
// all.
Pixel at(Painter& painter, int x, int y) { return painter.capture().pixels()[y * painter.width() + x]; }

}

TEST(SoftPainter, copiesAnUnscaledPictureExactly) {
    SoftPainter painter(20, 10);
    Picture picture = chequered(7, 5);
    painter.begin(black);
    painter.draw(picture, whole(picture), upright({4, 3}, {7, 5}), whiteInk);
    Picture screen = painter.capture();
    for (int y = 0; y < 10; y++)
        for (int x = 0; x < 20; x++) {
            bool inside = x >= 4 && x < 11 && y >= 3 && y < 8;
            // The corner lies at whole pixels and the size is the picture's own, so nothing may be
            // smoothed: screen pixel (4, 3) is picture pixel (0, 0).
            Pixel expected = inside ? picture.pixels()[(y - 3) * 7 + x - 4] : Pixel{0, 0, 0, 255};
            ASSERT_EQ(screen.pixels()[y * 20 + x], expected) << x << ", " << y;
        }
}

TEST(SoftPainter, mixesInks) {
    struct Case {
        const char* what;
        Ink ink;
        Pixel expected;
    };
    // The picture is (255, 100, 0) over a grey of 100. Half covered, red becomes (255 + 100) / 2 =
    // 177.5 and blue 50; darkened, the picture still covers the grey completely; added, red would
    // be 355 and stops at 255.
    const Case cases[] = {
        {"half covered", inkOf({1, 1, 1, 0.5f}), {178, 100, 50, 255}},
        {"darkened", inkOf({0.5f, 0.5f, 0.5f}), {128, 50, 0, 255}},
        {"light added, up to white", inkOf({1, 1, 1}, Blend::Add), {255, 200, 100, 255}},
        {"invisible", inkOf({1, 1, 1, 0}), {100, 100, 100, 255}},
    };
    Picture picture(9, 1);
    std::ranges::fill(picture.pixels(), Pixel{255, 100, 0, 255});
    SoftPainter painter(9, 1);
    for (const Case& c : cases) {
        painter.begin(Colour(100, 100, 100) * Colour(1 / 255.f, 1 / 255.f, 1 / 255.f));
        painter.draw(picture, whole(picture), upright({0, 0}, {9, 1}), c.ink);
        // The first and the last pixel of the row, which have to come out alike.
        for (int x : {0, 8}) {
            Pixel p = at(painter, x, 0);
            EXPECT_NEAR(p.r, c.expected.r, 1) << c.what;
            EXPECT_NEAR(p.g, c.expected.g, 1) << c.what;
            EXPECT_NEAR(p.b, c.expected.b, 1) << c.what;
            EXPECT_EQ(p.a, 255) << c.what;
        }
    }
}

// Tiles that share edges cover every pixel once, wherever the edges lie.
TEST(SoftPainter, neighboursMeetWithoutGapOrOverlap) {
    SoftPainter painter(60, 60);
    Picture plain(4, 4);
    std::ranges::fill(plain.pixels(), Pixel{255, 255, 255, 255});
    for (float angle : {0.f, 0.3f, 1.1f})
        for (int frame = 0; frame < 3;
             frame++) { // the second time comes out of the store of prepared pictures
            painter.begin(black);
            Vec2 right = Vec2(std::cos(angle), std::sin(angle)) * 7.3f, up(-right.y, right.x);
            // 12 tiles of 7.3 reach 87 pixels each way from the middle, more than the 42 to a
            // corner of the screen, so it is covered at any angle.
            for (int i = -12; i < 12; i++)
                for (int k = -12; k < 12; k++) {
                    Vec2 corner = Vec2(30, 30) + right * float(i) + up * float(k);
                    painter.draw(plain, whole(plain), {corner, right, up}, inkOf({1, 1, 1, 0.5f}));
                }
            Picture screen = painter.capture();
            painter.end();
            // White at half strength over black gives 128. A gap would leave 0, and a pixel
            // painted twice would be about 191.
            auto missed = std::ranges::count_if(screen.pixels(), [](Pixel p) { return p.r != 128; });
            EXPECT_EQ(missed, 0) << "turned by " << angle << ", frame " << frame;
        }
}

TEST(SoftPainter, trianglesMeetAndShade) {
    SoftPainter painter(40, 40);
    painter.begin(black);
    Ink left = inkOf(pureRed), right = inkOf({0, 0, 1});
    // The square sticks out by one pixel on each side and is thus 42 wide. The middle of pixel x
    // lies x + 1.5 from its left edge, so at x = 10 blue is 11.5 / 42 * 255, about 70, and red is
    // the rest, about 185.
    MeshCorner corners[] = {
        {{-1, -1}, {}, left}, {{41, -1}, {}, right}, {{41, 41}, {}, right}, {{-1, 41}, {}, left}};
    constexpr int triangles[] = {0, 1, 2, 0, 2, 3};
    painter.draw(nullptr, corners, triangles);
    // (0, 0) and (39, 39) lie on the diagonal that both triangles share, where a gap would leave
    // black and a double cover would go unseen in opaque ink.
    for (int y : {0, 20, 39})
        for (int x : {0, 10, 39}) {
            EXPECT_NEAR(at(painter, x, y).b, (x + 1.5f) / 42 * 255, 1) << x << ", " << y;
            EXPECT_NEAR(at(painter, x, y).r, (40.5f - x) / 42 * 255, 1) << x << ", " << y;
        }
}

TEST(SoftPainter, aPreparedPictureLooksLikeTheFirstOne) {
    SoftPainter painter(64, 64);
    Picture picture = chequered(31, 17);
    auto draw = [&] {
        painter.begin(black);
        // A slanted placement between whole pixels, so that the prepared picture has smoothed
        // edges and scaled pixels to get right.
        painter.draw(picture, whole(picture), {{20.3f, 8.8f}, {22, 9}, {-7, 30}}, whiteInk);
        Picture screen = painter.capture();
        painter.end();
        return screen.pixels();
    };
    auto first = draw();
    EXPECT_EQ(draw(), first);
    EXPECT_EQ(draw(), first);

    std::ranges::fill(picture.pixels(), Pixel{255, 255, 255, 255});
    // The painter may keep what it prepared until apply() says that the pixels have changed, so
    // writing to them alone must not show.
    EXPECT_EQ(draw(), first) << "seen only once applied";
    picture.apply();
    EXPECT_NE(draw(), first);
}

// What keeps its ink for long is kept in it; the same thing may come in several inks in one frame.
TEST(SoftPainter, eachThingKeepsItsInk) {
    SoftPainter painter(40, 10);
    Picture plain(4, 4);
    std::ranges::fill(plain.pixels(), Pixel{255, 255, 255, 255});
    auto draw = [&](float x, const Colour& colour) {
        painter.draw(plain, whole(plain), upright({x, 0}, {8, 8}), inkOf(colour));
    };
    for (int frame = 0; frame < 3; frame++) {
        painter.begin(black);
        // Many times in a row, to give the painter reason to keep the picture in red before the
        // same picture is wanted in blue within the same frame.
        for (int i = 0; i < 50; i++) draw(0, pureRed);
        for (int i = 0; i < 50; i++) draw(20, {0, 0, 1});
        Picture screen = painter.capture();
        painter.end();
        // Pixels 4 and 24 of the top row, one within each of the two squares.
        EXPECT_EQ(screen.pixels()[4], (Pixel{255, 0, 0, 255})) << "frame " << frame;
        EXPECT_EQ(screen.pixels()[24], (Pixel{0, 0, 255, 255})) << "frame " << frame;
    }
}

TEST(SoftPainter, severalThreadsPaintTheSamePicture) {
    Picture picture = chequered(90, 70);
    // Paints the same three frames with three workers or with none. The inks are partly
    // transparent and the things overlap, so the result depends on their order, and a strip that
    // painted them in another one would differ.
    auto paint = [&](bool isInStrips) {
        Workers::start(isInStrips ? 3 : 0);
        SoftPainter painter(200, 300);
        for (int frame = 0; frame < 3; frame++) {
            painter.begin(pureRed);
            for (int i = 0; i < 700; i++) {
                // Corners run from -40 to 169 across and to 289 down, so some things stick out of
                // the screen and many cross from one strip into another.
                Vec2 corner(float(i * 37 % 210 - 40), float(i * 53 % 330 - 40));
                painter.draw(picture, whole(picture), upright(corner, {float(20 + i % 80), 70}),
                             inkOf({1, 1, 1, 0.7f}));
                MeshCorner corners[] = {{corner, {}, whiteInk},
                                        {corner + Vec2(60, 9), {1, 0}, inkOf(pureRed)},
                                        {corner + Vec2(9, 60), {0, 1}, inkOf(black)}};
                constexpr int triangle[] = {0, 1, 2};
                painter.draw(&picture, corners, triangle);
                if (!isInStrips && i % 50 == 0) painter.capture(); // little enough to be painted whole
            }
            painter.end();
        }
        Workers::stop();
        return painter.capture().pixels();
    };
    // Compared exactly, without any tolerance: how the work is divided must not change a single
    // pixel.
    EXPECT_EQ(paint(true), paint(false));
}

TEST(SoftPainter, clips) {
    SoftPainter painter(10, 10);
    painter.begin(black);
    // A corner and a size, so columns 2 to 5 and rows 3 to 7 remain open. The fill after it is
    // larger than the screen and has to be cut to these.
    painter.clip({2, 3, 4, 5});
    painter.fill({-5, -5, 50, 50}, inkOf(pureRed));
    Picture screen = painter.capture();
    for (int y = 0; y < 10; y++)
        for (int x = 0; x < 10; x++)
            EXPECT_EQ(screen.pixels()[y * 10 + x].r, x >= 2 && x < 6 && y >= 3 && y < 8 ? 255 : 0)
                << x << ", " << y;
}

// Meant for the sanitizer build: nothing is read or written outside, whatever the place.
TEST(SoftPainter, takesAnyPlace) {
    SoftPainter painter(50, 30);
    Picture picture = chequered(13, 200);
    unsigned seed = 1;
    auto random = [&](float range) {
        // Unsigned numbers wrap without harm, and the fixed seed gives the same places in every
        // run, so a failure can be repeated.
        seed = seed * 1103515245 + 12345;
        // Sixteen bits of the seed, brought to the range from -1 up to but not including 1.
        return (float(seed >> 8 & 0xffff) / 32768 - 1) * range;
    };
    for (int i = 0; i < 3000; i++) {
        // The exponent runs from -2 to 6, so sizes go from a hundredth of a pixel to a million
        // pixels.
        float range = std::pow(10.f, 2 + random(4));
        Placement placement{
            {random(range), random(range)}, {random(range), random(range)}, {random(range), random(range)}};
        // Now and then an edge without length, or one that is no number at all; every 300th round
        // has both.
        if (i % 50 == 0) placement.right = {};
        if (i % 60 == 0) placement.up = {INFINITY, NAN};
        painter.begin(black);
        // This part of the picture may begin before its edge or end far beyond it, as the picture
        // is only 13 by 200.
        painter.draw(picture, {random(20), random(300), 20, 100}, placement, whiteInk);
        painter.draw(picture, whole(picture), placement, whiteInk);
        MeshCorner corners[] = {{placement.corner, {random(2), random(2)}},
                                {placement.right, {random(2), random(2)}, inkOf(pureRed)},
                                {placement.up, {random(2), random(2)}}};
        constexpr int triangle[] = {0, 1, 2};
        painter.draw(&picture, corners, triangle);
        painter.end();
    }
    // Little is left to compare after such places; getting here is the test, and the background
    // must still be opaque.
    EXPECT_EQ(at(painter, 0, 0).a, 255);
}

}
