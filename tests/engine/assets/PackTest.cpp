/*
 * Writes a pack of three assets, reads it back and then tries to break it. Lookup by path, a pack
 * inside a larger file and randomly damaged files are tested through Pack. The last two tests go
 * to the compression directly, with a picture that may lose a little colour and with bytes that
 * claim an absurd size. The random damage depends on a seed that is shown on failure.
 */
#include "engine/assets/ByteReader.h"
#include "engine/assets/Compression.h"
#include "engine/assets/PackWriter.h"
#include "engine/assets/PictureCompression.h"
#include "engine/base/Random.h"
#include "tests/support/ChanceSeed.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace engine {

namespace {

class PackTest : public testing::Test {
protected:
    void SetUp() override {
        PackWriter out(file, "popups");
        // The first two paths differ only in their ending, so a search without one finds both.
        out.add({"Assets/Popups/Win.blueprint", "SceneNode", Data::Map{{"node", "Win"}}});
        out.add({"Assets/Popups/Win.svg", "Sprite", Data(), std::vector<uint8_t>(1000, 7)});
        out.add({"level 1.5.txt", "FileAsset", Data(), std::vector<uint8_t>{'h', 'i'}});
        out.finish();
    }
    void TearDown() override { std::filesystem::remove(file); }

    // Gives the types instead of the indices, so that the expected results can be read in the
    // table of cases.
    std::vector<std::string> find(const Pack& pack, std::string_view path) {
        std::vector<std::string> found;
        for (size_t asset : pack.find(path)) found.emplace_back(pack.assets()[asset].type);
        return found;
    }

    std::string file = testing::TempDir() + "pack_test_" + std::to_string(getpid());
};

}

TEST_F(PackTest, givesBackWhatWasWritten) {
    Pack pack(file);
    EXPECT_EQ(pack.name(), "popups");
    ASSERT_EQ(pack.assets().size(), 3u);
    size_t win = pack.find("assets/popups/win.blueprint").at(0);
    EXPECT_EQ(pack.fields(win)["node"].text(), "Win");
    EXPECT_TRUE(pack.bytes(win).empty());
    // The ".5" belongs to the name and is not taken for an ending.
    EXPECT_EQ(pack.bytes(pack.find("level 1.5").at(0)), (Bytes{'h', 'i'}));
}

TEST_F(PackTest, findsPathsWithoutCaseAndEnding) {
    using Types = std::vector<std::string>;
    // Case never matters, and an ending narrows the search by type: PNG finds the Sprite stored as
    // svg, while ogg finds nothing. The folder can't be left out, and "level 1" does not match
    // "level 1.5".
    std::pair<const char*, Types> cases[] = {
        {"ASSETS/popups/WIN", {"SceneNode", "Sprite"}},
        {"Assets/Popups/Win.blueprint", {"SceneNode"}},
        {"Assets/Popups/Win.PNG", {"Sprite"}},
        {"Assets/Popups/Win.ogg", {}},
        {"Win", {}},
        {"level 1.5", {"FileAsset"}},
        {"level 1", {}},
        {"", {}},
    };
    Pack pack(file);
    for (auto& [path, types] : cases) EXPECT_EQ(find(pack, path), types) << path;
}

TEST_F(PackTest, liesAnywhereInAFile) {
    std::stringstream content;
    // Read completely before the next line opens the same file for writing, which empties it.
    content << std::ifstream(file, std::ios::binary).rdbuf();
    std::ofstream(file, std::ios::binary) << "something else" << content.str();
    // The text put in front is 14 characters long, so the pack starts at 14. Offset 0 meets no
    // pack, and the last offset lies past the end.
    EXPECT_EQ(Pack(file, 14).assets().size(), 3u);
    EXPECT_THROW(Pack(file, 0), Error);
    EXPECT_THROW(Pack(file, 1'000'000), Error);
    EXPECT_THROW(Pack(file + ".missing"), Error);
}

// Whatever happens to a file, each asset is either read as it was or refused.
TEST_F(PackTest, noticesEveryDamage) {
    std::stringstream content;
    content << std::ifstream(file, std::ios::binary).rdbuf();
    const std::string good = content.str();
    std::vector<std::pair<Data, Bytes>> expected;
    Pack whole(file);
    // Copied into memory now, because the file is overwritten in each round below.
    for (size_t i = 0; i < whole.assets().size(); ++i) expected.emplace_back(whole.fields(i), whole.bytes(i));

    uint64_t seed = chanceSeed();
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    int refused = 0;
    for (int round = 0; round < 3000; ++round) {
        std::string bad = good;
        // Every tenth round cuts the file short by at least one byte, the others flip 1 to 3
        // random bits.
        if (round % 10 == 0)
            bad.resize(size_t(random.range(0, int(good.size()))));
        else
            for (int flips = random.range(1, 4); flips; --flips)
                bad[size_t(random.range(0, int(bad.size())))] ^= char(1 << random.range(0, 8));
        // Two flips can hit the same bit and cancel each other, which leaves nothing to notice.
        if (bad == good) continue;
        // The stream is a temporary and closes at the end of this statement, so the file is
        // complete before Pack opens it.
        std::ofstream(file, std::ios::binary) << bad;
        try {
            Pack pack(file);
            ASSERT_EQ(pack.assets().size(), expected.size());
            for (size_t i = 0; i < expected.size(); ++i) {
                EXPECT_EQ(pack.fields(i), expected[i].first);
                EXPECT_EQ(pack.bytes(i), expected[i].second);
            } // packed bytes may differ and mean the same
        } catch (const DamagedData&) {
            ++refused;
        }
    }
    // At most 99 of the 3000 rounds may go by unrefused, so damage has to be noticed and not
    // merely turn out harmless.
    EXPECT_GT(refused, 2900);
}

TEST(Compression, aPaintedPictureComesBackWithItsAlphaAndNearlyTheSameColours) {
    Picture picture(300, 200);
    for (int y = 0; y < picture.height; ++y)
        for (int x = 40; x < picture.width; ++x) // beside a hole with an upright edge
            picture.pixels()[size_t(y) * picture.width + x] = {uint8_t(x / 2), uint8_t(y), 200,
                                                               uint8_t(255 - y)};
    Bytes packed = PictureCompression::pack(picture), pixels = Compression::unpack(packed);
    // The raw picture has 300 * 200 * 4 = 240,000 bytes, so it must shrink to less than a
    // twenty-fourth.
    EXPECT_LT(packed.size(), 10'000u);
    ASSERT_EQ(pixels.size(), picture.pixels().size() * sizeof(Pixel));
    for (size_t i = 0; i < pixels.size(); ++i) {
        const Pixel& pixel = picture.pixels()[i / 4];
        int wanted = std::array{pixel.r, pixel.g, pixel.b, pixel.a}[i % 4];
        // Every fourth byte is alpha and must match exactly; the colours may be off by 8. A
        // failure names the column and the row.
        ASSERT_NEAR(pixels[i], wanted, i % 4 == 3 ? 0 : 8) << i / 4 % 300 << ", " << i / 4 / 300;
    }
    // A loss of only the last few bytes must be noticed too, not filled up with something.
    packed.resize(packed.size() - 5);
    EXPECT_THROW(Compression::unpack(packed), DamagedData);
}

TEST(Compression, refusesBytesThatClaimToHoldTooMuch) {
    Bytes packed = {0x28, 0xB5, 0x2F, 0xFD, 0xC0, 0, 0,
                    0,    0,    0,    0,    0,    0, 1}; // a head that tells of 2^56 bytes
    // The claim has to be refused before memory is reserved for it, as a failed allocation would
    // throw something other than DamagedData.
    EXPECT_THROW(Compression::unpack(packed), DamagedData);
}

}
