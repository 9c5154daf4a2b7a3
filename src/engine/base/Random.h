// Random numbers that are the same for the same seed in every build. One generator serves one thread.
#pragma once

namespace engine {

class Random {
public:
    explicit Random(uint64_t seed = 1) : state_(seed) {}

    // The game logic's own, seeded by the engine's start. Decoration (particles, sounds) has generators of
    // its own, so that it changes no level.
    static Random& shared();

    int range(int a, int b);       // from a to below b; a when b isn't greater
    float range(float a, float b); // both ends included
    double range(double a, double b);
    float value(); // from 0 to below 1

    template<class List> void shuffle(List& list) {
        for (int i = static_cast<int>(std::size(list)) - 1; i > 0; --i)
            std::swap(list[i], list[range(0, i + 1)]);
    }

private:
    uint64_t next();

    uint64_t state_;
};

}
