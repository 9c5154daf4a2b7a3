// What tests that try things by chance begin with: the same in every run, so that `./test` tells the same on every machine.
// SEED=7 tries others.
#pragma once

namespace engine {

inline uint64_t chanceSeed() {
    const char* seed = std::getenv("SEED");
    return seed ? std::strtoull(seed, nullptr, 10) : 1;
}

}
