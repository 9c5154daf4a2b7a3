// How long the tests of this program go on:
//
//   build/test_tools_life --rounds 1000 --kills 200 --moments 100 --ends 1000 --seed 7
#pragma once

namespace game {

struct Endurance {
    static inline int rounds = 1;  // of ScriptedLifeTest
    static inline int kills = 3;   // of BrokenOffStoryTest, in the later days
    static inline int moments = 1; // of ChanceTouchesTest, from the beginning of the story
    static inline int ends = 40;   // of ReportsTest
    static inline uint64_t seed = 1;
};

}
