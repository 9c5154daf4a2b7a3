// A function in steps: the y of the last point whose x lies below the value, and of the first one for all values up to the
// second point.
#pragma once

#include "core/game.h"

namespace game {

struct FloatPair {
    float x = 0, y = 0;
    static void describe(Describe<FloatPair>&);
};

class ConstantPieceWiseFunction {
public:
    explicit ConstantPieceWiseFunction(std::vector<FloatPair> values) : values_(std::move(values)) {
        if (values_.empty()) throw Error("a function in steps needs a point");
        std::ranges::stable_sort(values_, {}, &FloatPair::x);
    }

    float evaluate(float x) const {
        float y = values_[0].y;
        for (size_t i = 1; i < values_.size() && x > values_[i].x; ++i) y = values_[i].y;
        return y;
    }

private:
    std::vector<FloatPair> values_;
};

}
