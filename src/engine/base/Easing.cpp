#include "engine/base/Easing.h"

#include "engine/base/Describe.h"
#include "engine/base/Maths.h"

namespace engine {

DESCRIBE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic,
              InOutCubic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce);

namespace {

float sine(float t) { return 1 - std::cos(t * pi / 2); }
float quad(float t) { return t * t; }
float cubic(float t) { return t * t * t; }
float back(float t) { return t * t * (2.70158f * t - 1.70158f); } // goes a tenth the wrong way first

// Four jumps, each half as long as the next one, the last one whole.
float bounce(float t) {
    float left = 1 - t, middle = 0, height = 0;
    if (left < 4 / 11.f) return 1 - 7.5625f * left * left;
    if (left < 8 / 11.f)
        middle = 6 / 11.f, height = 0.75f;
    else if (left < 10 / 11.f)
        middle = 9 / 11.f, height = 0.9375f;
    else
        middle = 10.5f / 11, height = 0.984375f;
    return 1 - height - 7.5625f * (left - middle) * (left - middle);
}

// In the order of Ease: after Linear, each has an In, an Out and an InOut form.
constexpr float (*kinds[])(float) = {sine, quad, cubic, back, bounce};

float eased(Ease ease, float t) {
    if (ease == Ease::Linear) return t;
    int number = static_cast<int>(ease) - 1;
    auto in = kinds[number / 3];
    switch (number % 3) {
    case 0:
        return in(t);
    case 1:
        return 1 - in(1 - t);
    default:
        return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
    }
}

}

float Easing::operator()(float t) const {
    if (auto curve = std::get_if<Curve>(&way_)) return (*curve)(t);
    return eased(std::get<Ease>(way_), t);
}

}
