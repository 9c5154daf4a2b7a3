/*
 * Hands the command line to GoogleTest and then reads number options into the static fields of
 * Endurance before the tests run.
 */
#include "tests/tools/life/Endurance.h"

#include <gtest/gtest.h>

int main(int count, char** words) {
    using game::Endurance;
    testing::InitGoogleTest(&count, words);
    std::setvbuf(stdout, nullptr, _IOLBF, 0); // a long life is watched in a file
    // InitGoogleTest has taken out its own flags, so the rest is read in pairs; a last name
    // without a value is ignored.
    for (int i = 1; i + 1 < count; i += 2) {
        if (std::string_view(words[i]) == "--rounds") Endurance::rounds = std::atoi(words[i + 1]);
        if (std::string_view(words[i]) == "--kills") Endurance::kills = std::atoi(words[i + 1]);
        if (std::string_view(words[i]) == "--moments") Endurance::moments = std::atoi(words[i + 1]);
        if (std::string_view(words[i]) == "--ends") Endurance::ends = std::atoi(words[i + 1]);
        if (std::string_view(words[i]) == "--seed")
            Endurance::seed = std::strtoull(words[i + 1], nullptr, 10);
    }
    return RUN_ALL_TESTS();
}
