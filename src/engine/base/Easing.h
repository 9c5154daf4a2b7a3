// How a movement spreads over its time: a named way, or a curve from 0 to 1.
#pragma once

#include "engine/base/Curve.h"

namespace engine {

// The Back forms leave 0..1 on the way.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
};

class Easing {
public:
    Easing(Ease ease = Ease::Linear) : way_(ease) {}
    Easing(Curve curve) : way_(std::move(curve)) {}

    float operator()(float t) const; // the covered share after the share t of the time

    friend bool operator==(const Easing&, const Easing&) = default;

private:
    std::variant<Ease, Curve> way_;
};

}
