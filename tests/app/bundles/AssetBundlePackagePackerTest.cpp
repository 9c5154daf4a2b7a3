/*
 * Packs small files into one package, unpacks the wanted ones again and compares the bytes. The
 * fixture builds two bundles, which unpack() asks for by their descriptions, and the tests add to
 * the package, move it within a larger file or damage it in between. Whatever happens, a target
 * file may hold the full text or not exist, but nothing in between.
 */
#include "app/bundles/AssetBundlePackagePacker.h"
#include "core/util/Crc32.h"
#include "core/util/StringTools.h"
#include "engine/base/Files.h"
#include "engine/base/Random.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

namespace {

class AssetBundlePackagePackerTest : public testing::Test {
protected:
    ~AssetBundlePackagePackerTest() override { std::filesystem::remove_all(folder); }

    // Length and checksum are taken from the same text that is written, so an undamaged bundle
    // passes a check against them. The name goes into the description alone, while the file is
    // called built_1, built_2 and so on; that lets a test use a name with a path in it.
    std::pair<BundleDescr, std::filesystem::path> bundle(const std::string& name, const std::string& text) {
        auto path = folder / ("built_" + std::to_string(++built));
        Files::replace(path, text);
        BundleDescr descr;
        descr.bundleName = name;
        descr.hash = "hash";
        descr.length = int64_t(text.size());
        Crc32 crc;
        crc.update({reinterpret_cast<const uint8_t*>(text.data()), text.size()});
        descr.crc = StringTools::byteToHex(crc.getHash());
        return {descr, path};
    }
    bool unpack(uint64_t offset = 0) {
        try {
            AssetBundlePackagePacker::unpackBundles(package, target, {books.first, songs.first}, offset);
            return true;
        } catch (const std::exception&) {
            return false;
        }
    }
    static std::string textOf(const std::filesystem::path& file) {
        return Files::read(file).value_or("nothing");
    }

    // The counter and the folder stand above books and songs, because bundle() uses both while
    // those two are being initialized.
    int built = 0;
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("package-" + std::to_string(getpid()));
    const std::filesystem::path package = folder / "package", target = folder / "deep/target";
    const std::string tale = std::string(100'000, 't');
    const std::pair<BundleDescr, std::filesystem::path> books = bundle("books", tale),
                                                        songs = bundle("songs", "la");
};

}

TEST_F(AssetBundlePackagePackerTest, givesBackTheWantedBundlesAlsoFromWithinALargerFile) {
    auto evil = bundle("../../evil", "out of the folder");
    AssetBundlePackagePacker::packBundles({songs, evil, books}, package);
    ASSERT_TRUE(unpack());
    EXPECT_EQ(textOf(target / "books_hash"), tale);
    EXPECT_EQ(textOf(target / "songs_hash"), "la");
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(target), {}), 2);
    // From deep/target two steps up lead to the folder itself, so this is where the odd name would
    // have put its file.
    EXPECT_FALSE(std::filesystem::exists(folder / "evil_hash"));

    std::filesystem::remove_all(target);
    Files::replace(package, "something else" + textOf(package));
    // The text put in front has 14 characters, so the package begins at byte 14.
    ASSERT_TRUE(unpack(14));
    EXPECT_EQ(textOf(target / "books_hash"), tale);
}

TEST_F(AssetBundlePackagePackerTest, aDamagedPackageGivesWholeBundlesOrNone) {
    AssetBundlePackagePacker::packBundles({songs, books}, package);
    const std::string good = textOf(package);
    Random random(1);
    int failures = 0;
    for (int run = 0; run < 120; ++run) {
        std::filesystem::remove_all(target);
        std::string bad = good;
        // Every third run cuts the package short; the others change one byte, half of them near
        // the start. The xor value begins at 1, as 0 would leave the byte unchanged.
        if (run % 3 == 0)
            bad.resize(size_t(random.range(0, int(bad.size()))));
        else
            bad[size_t(random.range(0, run % 3 == 1 ? 120 : int(bad.size())))] ^= char(random.range(1, 256));
        Files::replace(package, bad);
        failures += !unpack();
        // The files are looked at after a failure too, since one bundle may have been written
        // before the other was refused.
        for (auto& [name, text] : {std::pair{"books_hash", tale}, {"songs_hash", std::string("la")}}) {
            std::string found = textOf(target / name);
            ASSERT_TRUE(found == text || found == "nothing") << name << " in run " << run;
        }
    }
    EXPECT_GT(failures, 80);
}

}
