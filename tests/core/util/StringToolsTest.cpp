/*
 * Checks the text helpers with tables of input and expected output: lenient reading of numbers,
 * prices and versions, the distance between texts, and request bodies. The checksums at the end
 * are fed in pieces, which must give the same as one run over the whole.
 */
#include "core/util/StringTools.h"

#include "core/spare/CustomHash.h"
#include "core/util/Crc32.h"
#include "engine/base/Value.h"

#include <gtest/gtest.h>

namespace game {

// Only a view of the text, which must outlive it.
static std::span<const uint8_t> bytes(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}

TEST(StringTools, readsNumbersOfAnyCountry) {
    for (auto text : {"1.5", "1,5", "1\u066B5", " +1.5e0 "})
        EXPECT_EQ(StringTools::floatTryParse(text), 1.5f) << text;
    // A single comma is a decimal mark, but a comma and a point together are refused here; finding
    // a price below allows both.
    for (auto text : {"", "abc", "1,000.5"}) EXPECT_FALSE(StringTools::floatTryParse(text)) << text;
    // Empty text is no number when trying, yet counts as 0 here. Other unreadable text throws.
    EXPECT_EQ(StringTools::floatParse(""), 0);
    EXPECT_THROW(StringTools::floatParse("abc"), BadValue);
}

TEST(StringTools, findsPrices) {
    // Where two kinds of marks occur, the last is the decimal one: "1.299,00" and "1,299.00" are
    // both 1299. A lone mark with three digits after it groups thousands, as in "¥1,200", unless
    // the number starts with 0, as in "0.125". A mark with no digit following ends the number, so
    // "5, 10 or 20" gives 5.
    for (auto [text, price] :
         std::initializer_list<std::pair<const char*, float>>{{"$ 5", 5},
                                                              {"5 €", 5},
                                                              {"US$ 4,99", 4.99f},
                                                              {"4.5", 4.5f},
                                                              {"1 299,00", 1299},
                                                              {"1\u00A0299,00 ₽", 1299},
                                                              {"1.299,00", 1299},
                                                              {"1,299.00", 1299},
                                                              {"CHF 1'299.50", 1299.5f},
                                                              {"¥1,200", 1200},
                                                              {"1.234.567", 1234567},
                                                              {"0.125", 0.125f},
                                                              {"-10%", -10},
                                                              {"5, 10 or 20", 5},
                                                              {"3 for 2.", 3}})
        EXPECT_EQ(StringTools::tryExtractFloat(text), price) << text;
    EXPECT_FALSE(StringTools::tryExtractFloat("free"));
}

TEST(StringTools, findsVersions) {
    EXPECT_EQ(StringTools::tryExtractVersion("Version 1.2.3 (45)"), "1.2.3");
    // A raised dot separates too and is kept as written. The version ends after four numbers, so
    // the 5 is dropped.
    EXPECT_EQ(StringTools::tryExtractVersion("1·2.3.4.5"), "1·2.3.4");
    EXPECT_FALSE(StringTools::tryExtractVersion("none"));
}

TEST(StringTools, countsTheChangesBetweenTexts) {
    // Two letters are replaced, k by s and e by i, and a g is added.
    EXPECT_EQ(StringTools::levensteinDistance("kitten", "sitting"), 3);
    EXPECT_EQ(StringTools::levensteinDistance("", "abc"), 3);
    EXPECT_EQ(StringTools::levensteinDistance("кот", "кит"), 1);
}

TEST(StringTools, writesRequestBodies) {
    OrderedMap<std::string, std::string> parameters{{"data", R"({"a": 1})"}, {"_method", "PUT ~é"}};
    // When raw data is wanted, the value of "data" is the whole body and the other parameters are
    // left out. Without such a key, as after the erase below, the same call writes the usual
    // escaped pairs.
    EXPECT_EQ(StringTools::escapeAndSerialize(parameters, true), R"({"a": 1})");
    EXPECT_EQ(StringTools::escapeAndSerialize(parameters, false),
              "data=%7B%22a%22%3A%201%7D&_method=PUT%20~%C3%A9");
    parameters.erase("data");
    EXPECT_EQ(StringTools::escapeAndSerialize(parameters, true), "_method=PUT%20~%C3%A9");
}

TEST(Crc32, isThatOfZipFiles) {
    Crc32 crc;
    crc.update(bytes("12345"));
    crc.update(bytes("6789"));
    EXPECT_EQ(StringTools::byteToHex(crc.getHash()), "CBF43926");
    // Forgets the nine bytes above; a sum over nothing is 0.
    crc.initialize();
    EXPECT_EQ(StringTools::byteToHex(crc.getHash()), "00000000");
    EXPECT_EQ(Crc32::compute(0x82F63B78, Crc32::defaultSeed, bytes("123456789")), 0xE3069283); // CRC-32C
}

TEST(CustomHash, goesOnAcrossBlocks) {
    CustomHash hash;
    hash.processBytes(bytes("abcde"));
    std::istringstream stream("fg");
    hash.processStream(stream);
    // Byte number i is XORed into place i % 4. The stream must go on at place 1, where "abcde"
    // stopped, so f meets b and g meets c, while d stays alone.
    EXPECT_EQ(hash.getHash(), (std::array<uint8_t, 4>{'a' ^ 'e', 'b' ^ 'f', 'c' ^ 'g', 'd'}));
}

}
