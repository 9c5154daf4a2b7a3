#include "engine/base/Easing.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Curve, joinsItsKeys) {
    Curve straight{{0, 0}, {1, 10}, {3, 20}};
    std::pair<float, float> cases[] = {{-1, 0}, {0, 0}, {0.5f, 5}, {1, 10}, {2, 15}, {3, 20}, {9, 20}};
    for (auto [time, value] : cases) EXPECT_FLOAT_EQ(straight(time), value) << time;

    Curve smooth{{0, 0, 0, 0}, {2, 1, 0, 0}};
    EXPECT_FLOAT_EQ(smooth(0.5f), 0.15625f);
    EXPECT_FLOAT_EQ(smooth(1), 0.5f);
    Curve hill{{0, 0, {}, 4}, {1, 0, -4, {}}};
    EXPECT_FLOAT_EQ(hill(0.5f), 1); // leaves the range of its keys
    EXPECT_EQ(Curve()(0.5f), 0);
}

TEST(Curve, goesOnOutsideItsKeys) {
    Curve curve = Curve::linear(1, 0, 3, 2);
    curve.before = Curve::Outside::Repeat;
    curve.after = Curve::Outside::PingPong;
    std::pair<float, float> cases[] = {{0.5f, 1.5f}, {-1.5f, 1.5f}, {3, 2},
                                       {3.5f, 1.5f}, {5, 0},        {5.5f, 0.5f}};
    for (auto [time, value] : cases) EXPECT_NEAR(curve(time), value, 1e-5) << time;

    Curve point{{1, 5}};
    point.before = point.after = Curve::Outside::Repeat;
    EXPECT_EQ(point(0), 5);
    EXPECT_EQ(point(2), 5);
}

TEST(Curve, takesOneKeyATime) {
    Curve curve = Curve::linear(0, 0, 1, 1);
    EXPECT_EQ(curve.add(0.5f, 3), 1);
    EXPECT_EQ(curve.add(0.5f, 4), -1);
    EXPECT_EQ(curve.add(2, 0), 3);
    EXPECT_EQ(curve(0.5f), 3);
}

TEST(Easing, startsAndEndsWhereItShould) {
    for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i) {
        Easing ease(static_cast<Ease>(i));
        EXPECT_NEAR(ease(0), 0, 1e-5) << i;
        EXPECT_NEAR(ease(1), 1, 1e-5) << i;
    }
    struct {
        Easing ease;
        float half, quarter;
    } cases[] = {
        {{}, 0.5f, 0.25f},
        {Ease::InSine, 0.292893f, 0.0761205f},
        {Ease::OutQuad, 0.75f, 0.4375f},
        {Ease::InOutCubic, 0.5f, 0.0625f},
        {Ease::InBack, -0.0876975f, -0.0641365f},
        {Ease::OutBounce, 0.765625f, 0.472656f},
        {Curve::linear(0, 1, 1, 0), 0.5f, 0.75f},
    };
    for (auto& c : cases) {
        EXPECT_NEAR(c.ease(0.5f), c.half, 1e-5);
        EXPECT_NEAR(c.ease(0.25f), c.quarter, 1e-5);
    }
}

}
