/*
 * Writes a value tree to bytes and reads it back, then checks lookups that miss and bytes that are
 * damaged. All tests but part of the last start from the same sample.
 */
#include "engine/assets/Data.h"
#include "engine/assets/ByteReader.h"
#include "engine/assets/ByteWriter.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

Data sample() {
    Data data;
    data.add("name", "Жук");
    // Covers the smallest 64-bit number, a fraction, both truth values and an empty entry.
    data.add("sizes", Data::List{0, -1, 300, std::numeric_limits<int64_t>::min(), 0.25, true, false, Data()});
    data.add("picture", AssetLink{"ui:coin"});
    data.add("empty", Data::Map());
    return data;
}

Bytes bytesOf(const Data& data) {
    ByteWriter out;
    data.write(out);
    return out.bytes;
}

}

TEST(Data, comesBackFromBytes) {
    Bytes bytes = bytesOf(sample());
    ByteReader in(bytes);
    EXPECT_EQ(Data::read(in), sample());
    // The reader must stop exactly at the end, or values stored one after another would shift.
    EXPECT_EQ(in.left(), 0u);
}

TEST(Data, givesNothingForWhatIsNotThere) {
    Data data = sample();
    EXPECT_EQ(data["sizes"][2].number(), 300);
    EXPECT_EQ(data["sizes"][99].whole(), 0);
    EXPECT_EQ(data["name"]["deeper"].text(), "");
    EXPECT_FALSE(data["missing"]);
    // An empty map is still a value, unlike a missing one.
    EXPECT_TRUE(data["empty"]);
    // Too large for a 64-bit whole number, so it gives 0.
    EXPECT_EQ(Data(1e300).whole(), 0);
}

TEST(Data, refusesDamagedBytes) {
    const Bytes good = bytesOf(sample());
    // Every shorter beginning of the bytes must be refused, the empty one included.
    for (size_t length = 0; length < good.size(); ++length) {
        Bytes cut(good.begin(), good.begin() + length);
        ByteReader in(cut);
        EXPECT_THROW(Data::read(in), DamagedData) << length;
    }
    Bytes nested(100'000, 7); // lists of seven lists of seven lists…
    ByteReader in(nested);
    // Must be refused by its depth, before the recursion uses up the stack.
    EXPECT_THROW(Data::read(in), DamagedData);
}

}
