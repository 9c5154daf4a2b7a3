/*
 * Measures loudness from blocks of weighted power. The constructor filters both channels and keeps
 * running sums, from which powers gets the mean of any block by one subtraction; loudest and whole
 * only choose among those blocks. truePeak works on the unfiltered samples instead.
 */
#include "packer/Loudness.h"

#include "engine/base/Maths.h"

namespace packer {

namespace {

// The ear's own filter: a shelf that lifts what is high, then less of what is very deep.
void weigh(Samples& samples) {
    auto turn = [](double hertz) { return std::tan(double(engine::pi) * hertz / sampleRate); };
    double k = turn(1681.9745), q = 0.7071752, high = std::pow(10, 3.99984385 / 20);
    double middle = std::pow(high, 0.4996667741545416);
    Filter({high + middle * k / q + k * k, 2 * (k * k - high), high - middle * k / q + k * k},
           {1 + k / q + k * k, 2 * (k * k - 1), 1 - k / q + k * k})
        .run(samples);
    k = turn(38.1354709), q = 0.5003270;
    double scale = 1 + k / q + k * k; // the standard leaves this part's gain as it is
    Filter({scale, -2 * scale, scale}, {1 + k / q + k * k, 2 * (k * k - 1), 1 - k / q + k * k}).run(samples);
}

// Silence has no logarithm, so it gets a fixed low value.
double decibels(double power) { return power > 0 ? -0.691 + 10 * std::log10(power) : Loudness::silence; }

}

Loudness::Loudness(Samples left, Samples right) {
    // At least a tenth of a second, so the default block of loudest fits. A steady sound half as
    // long comes out about 3 decibels quieter. The right channel takes the left one's length.
    size_t length =
        std::max(left.size(), size_t(sampleRate / 10)); // a short sound with the silence behind it
    left.resize(length);
    right.resize(length);
    weigh(left);
    weigh(right);
    // With the leading 0, the power of samples a to b - 1 is sums_[b] - sums_[a].
    sums_ = {0};
    for (size_t i = 0; i < length; i++)
        sums_.push_back(sums_.back() + left[i] * left[i] + right[i] * right[i]);
}

double Loudness::lostOnPhones(const StereoSound& sound) {
    StereoSound heard = sound;
    // Each pass cuts again, so four of them fall four times as steeply in decibels.
    for (Samples* side : {&heard.left, &heard.right})
        for (int i = 0; i < 4; i++) Filter::highPass(450, 0.71).run(*side);
    return Loudness(sound.left, sound.right).loudest() - Loudness(heard.left, heard.right).loudest();
}

std::vector<double> Loudness::powers(size_t length) const {
    // A longer block shrinks to the whole sound. So there is at least one block, and loudest never
    // takes the maximum of an empty list.
    length = std::min(length, sums_.size() - 1);
    std::vector<double> powers;
    for (size_t i = 0; i + length < sums_.size(); i += length / 4)
        powers.push_back((sums_[i + length] - sums_[i]) / double(length));
    return powers;
}

double Loudness::loudest(double seconds) const {
    return decibels(std::ranges::max(powers(size_t(seconds * sampleRate))));
}

// Three points between every two samples.
double Loudness::truePeak(const StereoSound& sound) {
    constexpr int reach = 8, parts = 4;
    std::array<std::array<double, 2 * reach>, parts> weights;
    for (int part = 0; part < parts; part++)
        for (int i = 0; i < 2 * reach; i++) {
            // Part 0 falls on sample 7 of the 16 and gives it unchanged; parts 1 to 3 lie a
            // quarter, a half and three quarters behind it.
            double away = i - reach + 1 - double(part) / parts, turn = double(engine::pi) * away;
            double fade = std::cos(turn / (2 * reach));
            weights[part][i] = away == 0 ? 1 : std::sin(turn) / turn * fade * fade;
        }
    double most = 0;
    for (const Samples* side : {&sound.left, &sound.right})
        for (size_t from = 0; from + 2 * reach <= side->size(); from++)
            for (auto& part : weights)
                most = std::max(most, std::abs(std::inner_product(part.begin(), part.end(),
                                                                  side->begin() + long(from), 0.0)));
    return 20 * std::log10(most + 1e-9);
}

double Loudness::whole() const {
    auto blocks = powers(sampleRate * 4 / 10);
    double least = std::pow(10, (-70 + 0.691) / 10);
    // Each call drops blocks up to the current `least`. The first removes what is below -70 LUFS,
    // the second what is 10 decibels under the remaining mean. Powers 1, 1 and 0.05 have the mean
    // 0.68, so 0.05 falls below 0.068 and the result is 1.
    auto mean = [&] {
        std::erase_if(blocks, [&](double power) { return power <= least; });
        return blocks.empty() ? 0
                              : std::accumulate(blocks.begin(), blocks.end(), 0.0) / double(blocks.size());
    };
    least = std::max(least, mean() / 10);
    return decibels(mean());
}

}
