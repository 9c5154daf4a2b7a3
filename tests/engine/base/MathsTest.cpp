#include "engine/base/Maths.h"

#include "engine/base/Affine.h"
#include "engine/base/Bounds.h"
#include "engine/base/Colour.h"
#include "engine/base/Rect.h"

#include <gtest/gtest.h>

namespace engine {

void printTo(const Vec3& v, std::ostream* out) { *out << v.x << ", " << v.y << ", " << v.z; }

void expectNear(Vec3 a, Vec3 b, float tolerance = 1e-3f) {
    EXPECT_LT(distance(a, b), tolerance) << testing::PrintToString(a) << " and " << testing::PrintToString(b);
}

TEST(Quat, turnsAboutZThenXThenY) {
    struct {
        Vec3 euler, from, to;
    } cases[] = {
        {{0, 0, 90}, {1, 0, 0}, {0, 1, 0}}, // counter-clockwise on the screen
        {{90, 0, 0}, {0, 1, 0}, {0, 0, 1}},   {{0, 90, 0}, {0, 0, 1}, {1, 0, 0}},
        {{90, 0, 90}, {1, 0, 0}, {0, 0, 1}}, // z first, then x
        {{90, 90, 0}, {0, 1, 0}, {1, 0, 0}}, // x first, then y
        {{90, 90, 90}, {1, 0, 0}, {1, 0, 0}},
    };
    for (auto& c : cases) expectNear(Quat::fromEuler(c.euler) * c.from, c.to);
}

TEST(Quat, givesBackEulerAngles) {
    for (Vec3 euler :
         {Vec3(0, 0, 0), {0, 0, 270}, {30, 40, 50}, {330, 200, 100}, {90, 70, 0}, {270, 300, 0}}) {
        expectNear(Quat::fromEuler(euler).euler(), euler, 0.05f);
    }
    // Straight up, y and z turn about the same axis.
    Quat up = Quat::fromEuler({90, 70, 20});
    EXPECT_LT(angleBetween(Quat::fromEuler(up.euler()), up), 0.1f);
}

TEST(Quat, looksInADirection) {
    for (Vec3 to : {Vec3(0, 0, 1), {0, 0, -1}, {1, 0, 0}, {-1, 2, -3}, {0, 1, 0}, {0, -1, 0}}) {
        expectNear(Quat::looking(to) * Vec3(0, 0, 1), to.normalised());
    }
    expectNear(Quat::looking({1, 2, 3}) * Vec3(1, 0, 0), cross({0, 1, 0}, {1, 2, 3}).normalised());
}

TEST(Quat, slerpTakesTheShortWay) {
    Quat a = Quat::fromEuler({0, 0, 350}), b = Quat::fromEuler({0, 0, 20});
    expectNear(slerp(a, b, 0.5f).euler(), {0, 0, 5});
    expectNear(slerp(a, a, 0.5f).euler(), {0, 0, 350});
}

TEST(Affine, scalesRotatesMovesAndGoesBack) {
    Affine parent = Affine::make({10, 0, 0}, Quat::fromEuler({0, 0, 90}), {2, 2, 2});
    Affine child = Affine::make({1, 0, 5}, Quat::fromEuler({10, 20, 30}), {1, -3, 0.5f});
    expectNear(parent.point({1, 0, 0}), {10, 2, 0});
    expectNear(parent.direction({1, 0, 0}), {0, 2, 0});
    Affine both = parent * child;
    expectNear(both.point({1, 2, 3}), parent.point(child.point({1, 2, 3})));
    expectNear(both.inverse().point(both.point({1, 2, 3})), {1, 2, 3});
    expectNear(Affine::make({1, 2, 3}, {}, {0, 0, 0}).inverse().point({5, 5, 5}), {0, 0, 0}); // no NaN
}

TEST(Maths, anglesGoTheShortestWay) {
    struct {
        float from, to, delta;
    } cases[] = {{350, 10, 20}, {10, 350, -20}, {0, 180, 180}, {180, 0, 180}, {0, 720, 0}, {-90, 630, 0}};
    for (auto& c : cases) EXPECT_FLOAT_EQ(deltaAngle(c.from, c.to), c.delta) << c.from << " to " << c.to;
    EXPECT_FLOAT_EQ(lerpAngle(350, 10, 0.75f), 365);
}

TEST(Maths, roundsHalvesToEven) {
    std::pair<double, double> cases[] = {
        {0.5, 0},      {1.5, 2}, {2.5, 2}, {-0.5, 0},  {-1.5, -2},
        {-2.5, -2},    {2.4, 2}, {2.6, 3}, {-2.6, -3}, {0.49999999999999994, 0},
        {1e300, 1e300}};
    for (auto [n, whole] : cases) EXPECT_EQ(roundEven(n), whole) << n;
}

TEST(Maths, smoothDampArrivesWithoutPassing) {
    Vec2 now{0, 0}, goal{10, -10}, speed;
    float before = 0;
    for (int i = 0; i < 100; ++i) {
        now = smoothDamp(now, goal, speed, 0.3f, INFINITY, 0.02f);
        EXPECT_GE(now.x, before);
        EXPECT_LE(now.x, 10);
        before = now.x;
    }
    EXPECT_LT(distance(now, goal), 0.01f);

    float slow = 0, slowSpeed = 0;
    for (int i = 0; i < 50; ++i) slow = smoothDamp(slow, 100, slowSpeed, 0.1f, 5, 0.02f);
    EXPECT_NEAR(slow, 5, 0.7); // a second at the top speed
}

TEST(Colour, isWrittenAndRead) {
    EXPECT_EQ(Colour(1, 0.5f, 0).toText(), "#ff8000");
    EXPECT_EQ(Colour(2, -1, 0, 0.5f).toText(), "#ff000080");
    for (const char* text : {"#ff8000", "#01020304", "#00000000"})
        EXPECT_EQ(Colour::parse(text)->toText(), text);
    for (const char* text :
         {"", "ff8000", "#ff800", "#ff800g", "#-f8000", "# ff800", "#ff80001", "#ff8000112"}) {
        EXPECT_FALSE(Colour::parse(text)) << text;
    }
}

TEST(Bounds, growFromNothing) {
    Bounds b;
    EXPECT_TRUE(b.isEmpty());
    EXPECT_EQ(b.size(), Vec3());
    EXPECT_FALSE(b.contains({0, 0, 0}));
    b.add({1, 2, 3});
    b.add({-1, 4, 3});
    b.add(Bounds());
    EXPECT_EQ(b.centre(), Vec3(0, 3, 3));
    EXPECT_EQ(b.size(), Vec3(2, 2, 0));
    EXPECT_TRUE(b.contains({0, 4, 3}));
    EXPECT_FALSE(b.contains({0, 4, 3.1f}));
}

TEST(Rect, ownsItsLowerEdges) {
    Rect r{1, 2, 3, 4};
    EXPECT_TRUE(r.contains({1, 2}));
    EXPECT_FALSE(r.contains({4, 2}));
    EXPECT_TRUE(r.overlaps({3, 5, 10, 10}));
    EXPECT_FALSE(r.overlaps({4, 2, 1, 1}));
}

}
