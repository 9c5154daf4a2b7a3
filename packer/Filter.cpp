/*
 * Works out the factors of low passes, high passes and shelves from a frequency and applies them
 * to samples in place.
 */
#include "packer/Filter.h"

#include "engine/base/Maths.h"

namespace packer {

Filter::Filter(std::array<double, 3> forward, std::array<double, 3> back) : forward_(forward), back_(back) {
    // Divides by the parameter, because back_[0] itself becomes 1 in the next loop. run() relies
    // on that 1 and leaves the factor out.
    for (double& factor : forward_) factor /= back[0];
    for (double& factor : back_) factor /= back[0];
}

Filter::Filter(double hertz, double width, double side, double sign)
    : Filter(
          [&] {
              double middle = 1 + sign * std::cos(2 * double(engine::pi) * hertz / sampleRate);
              return std::array{middle / 2, side * middle, middle / 2};
          }(),
          [&] {
              double turn = 2 * double(engine::pi) * hertz / sampleRate, bend = std::sin(turn) / (2 * width);
              return std::array{1 + bend, -2 * std::cos(turn), 1 - bend};
          }()) {}

Filter Filter::shelf(double hertz, double decibels, double side) {
    double turn = 2 * double(engine::pi) * hertz / sampleRate, cosine = side * std::cos(turn);
    double a = std::pow(10, decibels / 40), bend = std::sin(turn) * std::sqrt(2 * a);
    return {{a * (a + 1 + (a - 1) * cosine + bend), -2 * side * a * (a - 1 + (a + 1) * cosine),
             a * (a + 1 + (a - 1) * cosine - bend)},
            {a + 1 - (a - 1) * cosine + bend, 2 * side * (a - 1 - (a + 1) * cosine),
             a + 1 - (a - 1) * cosine - bend}};
}

void Filter::run(Samples& samples) const {
    // The memory starts at silence in each run and isn't kept, so one filter can serve many
    // sounds.
    double first = 0, second = 0;
    for (float& sample : samples) {
        // Kept because the sample is overwritten before its input is used again.
        double in = sample;
        sample = forward_[0] * in + first;
        first = forward_[1] * in - back_[1] * sample + second;
        second = forward_[2] * in - back_[2] * sample;
    }
}

}
