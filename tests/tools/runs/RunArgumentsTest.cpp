/*
 * Feeds command lines to the option parser and compares the fields it fills or the words of the
 * error it throws. parse() cuts a line at its spaces, so a test reads like what one types. Some
 * options, such as --language, become acts, which are looked up by when they are due.
 */
#include "tools/runs/RunArguments.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

#include <gtest/gtest.h>

namespace game {

namespace {

RunArguments parse(const std::string& line) {
    RunArguments arguments;
    arguments.parse(line.empty() ? std::vector<std::string>() : Text::split(line, " "));
    return arguments;
}

}

TEST(RunArguments, readsAllOptions) {
    auto all =
        parse("--seed 7 --frames 300 --step 0.02 --scene Lobby --size 800x600 --touches a.txt --data folder "
              "--shot last.png --shot-at 200");
    EXPECT_EQ(all.seed, 7u);
    EXPECT_EQ(all.frames, 300);
    EXPECT_EQ(all.step, 0.02);
    EXPECT_EQ(all.scene, "Lobby");
    EXPECT_EQ(all.width, 800);
    EXPECT_EQ(all.height, 600);
    EXPECT_EQ(all.touches, "a.txt");
    EXPECT_EQ(all.data, "folder");
    EXPECT_EQ(all.shot.file, "last.png");
    EXPECT_EQ(all.shot.at, 200);
    // No --headless was given: the other options imply it, and an empty line leaves it off.
    EXPECT_TRUE(all.isHeadless);
    EXPECT_FALSE(parse("").isHeadless);
}

TEST(RunArguments, actsHaveOptionsOfTheirOwn) {
    auto all = parse("--language Russian --players 4 --seed 3");
    // The text of an act is its option without the dashes, followed by its words.
    EXPECT_EQ(all.actsOf(Act::When::Launching).at(0)->text(), "language Russian");
    EXPECT_EQ(all.actsOf(Act::When::InsteadOfIt).at(0)->text(), "players 4");
    EXPECT_EQ(all.seed, 3u);
    // --connect takes two words, and the option after them is still read as one.
    auto several = parse("--connect Ada coral-42 --seed 3");
    EXPECT_EQ(several.acts.at(0)->text(), "connect Ada coral-42");
    EXPECT_EQ(several.seed, 3u);
}

TEST(RunArguments, aPictureIsOfTheLastFrame) {
    // Either number stands in for the other: --frames 9 puts the picture at frame 9, and --shot-at
    // 9 ends the run there.
    EXPECT_EQ(parse("--shot a.png --frames 9").shot.at, 9);
    EXPECT_EQ(parse("--shot a.png --shot-at 9").frames, 9);
}

TEST(RunArguments, saysWhatWouldBeRight) {
    // An option isn't taken for the value of the one before it, as --frames --headless shows. nan
    // needs a refusal of its own, because nan <= 0 is false and such a check would let it through.
    // In the last case the picture at frame 5 would come after the end at frame 4.
    const std::pair<const char*, const char*> cases[] = {
        {"--frame 5", "unknown option --frame; did you mean --frames?"},
        {"fullscreen", "unknown option fullscreen; --help lists them all"},
        {"--frames", "--frames needs a whole number above 0"},
        {"--frames --headless", "--frames needs a whole number above 0"},
        {"--frames -3", "--frames needs a whole number above 0, not -3"},
        {"--seed many", "--seed needs a whole number above 0, not many"},
        {"--step nan", "--step needs a number above 0, not nan"},
        {"--size 800", "--size needs width and height in pixels, like 1280x720, not 800"},
        {"--size 0x9", "--size needs width and height in pixels, like 1280x720, not 0x9"},
        {"--shot last.jpg", "--shot needs a file that ends in .png, not last.jpg"},
        {"--karma -10,11", "--karma needs numbers from -10 to 10, like -5,0,5, not -10,11"},
        {"--adaptivity 7", "--adaptivity needs a version from 1 to 6, not 7"},
        {"--playrs 4", "unknown option --playrs; did you mean --players?"},
        {"--players many", "players many: N is a whole number, not many"},
        {"--shot last.png", "--shot needs a frame: add --frames N or --shot-at N"},
        {"--shot-at 5", "--shot-at needs a file: add --shot FILE.png"},
        {"--shot-every 3", "--shot-every needs a file: add --shot FILE.png"},
        {"--shot a.png --shot-at 5 --frames 4", "--shot-at comes after the end that --frames sets"},
    };
    for (auto [line, message] : cases) {
        try {
            parse(line);
            ADD_FAILURE() << line;
        } catch (const Error& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

}
