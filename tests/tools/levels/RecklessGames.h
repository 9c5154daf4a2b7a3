// How many games the test of this program plays, and which:
//
//   build/test_tools_levels --games 200 --seed 1000 --level night/7
#pragma once

namespace game {

struct RecklessGames {
    static inline int games = 20; // of each level
    static inline uint64_t seed = 490;
    static inline std::string level; // empty: all of them
};

}
