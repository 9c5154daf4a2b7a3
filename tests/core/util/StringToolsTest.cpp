#include "core/util/StringTools.h"

#include "core/util/Crc32.h"
#include "core/util/CustomHash.h"
#include "engine/base/Value.h"

#include <gtest/gtest.h>

namespace game {

static std::span<const uint8_t> bytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

TEST(StringTools, readsNumbersOfAnyCountry) {
    for (auto text : {"1.5", "1,5", "1\u066B5", " +1.5e0 "})
        EXPECT_EQ(StringTools::FloatTryParse(text), 1.5f) << text;
    for (auto text : {"", "abc", "1,000.5"}) EXPECT_FALSE(StringTools::FloatTryParse(text)) << text;
    EXPECT_EQ(StringTools::FloatParse(""), 0);
    EXPECT_THROW(StringTools::FloatParse("abc"), BadValue);
}

TEST(StringTools, findsNumbersAndVersionsInTexts) {
    EXPECT_EQ(StringTools::TryExtractFloat("US$ 4,99"), 4.99f);
    EXPECT_EQ(StringTools::TryExtractFloat("179 \u20BD"), 179);
    EXPECT_EQ(StringTools::TryExtractFloat("5, 10- off"), 10);
    EXPECT_FALSE(StringTools::TryExtractFloat("1\u00A0000,00 \u20BD"));
    EXPECT_FALSE(StringTools::TryExtractFloat("free"));
    EXPECT_EQ(StringTools::TryExtractVersion("Version 1.2.3 (45)"), "1.2.3");
    EXPECT_EQ(StringTools::TryExtractVersion("1·2.3.4.5"), "1·2.3.4");
    EXPECT_FALSE(StringTools::TryExtractVersion("none"));
}

TEST(StringTools, countsTheChangesBetweenTexts) {
    EXPECT_EQ(StringTools::LevensteinDistance("kitten", "sitting"), 3);
    EXPECT_EQ(StringTools::LevensteinDistance("", "abc"), 3);
    EXPECT_EQ(StringTools::LevensteinDistance("кот", "кит"), 1);
}

TEST(StringTools, writesRequestBodies) {
    OrderedMap<std::string, std::string> parameters{{"data", R"({"a": 1})"}, {"_method", "PUT ~é"}};
    EXPECT_EQ(StringTools::EscapeAndSerialize(parameters, true), R"({"a": 1})");
    EXPECT_EQ(StringTools::EscapeAndSerialize(parameters, false),
              "data=%7B%22a%22%3A%201%7D&_method=PUT%20~%C3%A9");
    parameters.erase("data");
    EXPECT_EQ(StringTools::EscapeAndSerialize(parameters, true), "_method=PUT%20~%C3%A9");
}

TEST(Crc32, isThatOfZipFiles) {
    Crc32 crc;
    crc.Update(bytes("12345"));
    crc.Update(bytes("6789"));
    EXPECT_EQ(StringTools::ByteToHex(crc.GetHash()), "CBF43926");
    crc.Initialize();
    EXPECT_EQ(StringTools::ByteToHex(crc.GetHash()), "00000000");
    EXPECT_EQ(Crc32::Compute(0x82F63B78, Crc32::DefaultSeed, bytes("123456789")), 0xE3069283); // CRC-32C
}

TEST(CustomHash, goesOnAcrossBlocks) {
    CustomHash hash;
    hash.ProcessBytes(bytes("abcde"));
    std::istringstream stream("fg");
    hash.ProcessStream(stream);
    EXPECT_EQ(hash.GetHash(), (std::array<uint8_t, 4>{'a' ^ 'e', 'b' ^ 'f', 'c' ^ 'g', 'd'}));
}

}
