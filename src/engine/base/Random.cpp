/*
 * Steps a 64-bit counter, mixes it and scales the upper bits of the result into the range asked
 * for.
 */
#include "engine/base/Random.h"

namespace engine {

Random& Random::shared() {
    static Random random;
    return random;
}

int Random::range(int a, int b) {
    // Draws nothing, so the sequence doesn't move on.
    if (b <= a) return a;
    uint64_t size = static_cast<int64_t>(b) - a;
    // Upper bits 0x80000000 and a size of 6 give 3.
    return static_cast<int>(a + static_cast<int64_t>((next() >> 32) * size >> 32));
}

float Random::range(float a, float b) {
    return static_cast<float>(range(static_cast<double>(a), static_cast<double>(b)));
}

double Random::range(double a, double b) {
    // Dividing by the largest draw, not by 2^53, lets b itself come out.
    constexpr uint64_t top = (1ull << 53) - 1;
    return std::lerp(a, b, static_cast<double>(next() >> 11) / top);
}

float Random::value() { return static_cast<float>(next() >> 40) / (1 << 24); }

// SplitMix64: a good mix of a plain counter, so any seed will do.
uint64_t Random::next() {
    uint64_t n = state_ += 0x9e3779b97f4a7c15;
    n = (n ^ n >> 30) * 0xbf58476d1ce4e5b9;
    n = (n ^ n >> 27) * 0x94d049bb133111eb;
    return n ^ n >> 31;
}

}
