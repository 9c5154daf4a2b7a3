/*
 * Reads the settings of the tests from pairs of a name and a value, then runs them.
 */
#include "tests/tools/levels/RecklessGames.h"

#include <gtest/gtest.h>

int main(int count, char** words) {
    using game::RecklessGames;
    // Goes first, as it takes its own flags out of words and the pairs below are counted from 1.
    testing::InitGoogleTest(&count, words);
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // thousands of games are watched in a file
    for (int i = 1; i + 1 < count; i += 2) {
        if (std::string_view(words[i]) == "--games") RecklessGames::games = std::atoi(words[i + 1]);
        if (std::string_view(words[i]) == "--seed")
            RecklessGames::seed = std::strtoull(words[i + 1], nullptr, 10);
        if (std::string_view(words[i]) == "--level") RecklessGames::level = words[i + 1];
    }
    return RUN_ALL_TESTS();
}
