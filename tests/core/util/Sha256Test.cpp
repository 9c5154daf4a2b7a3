/*
 * Compares SHA-256 with known sums, for whole texts and for one fed in pieces.
 */
#include "core/util/Sha256.h"

#include <gtest/gtest.h>

namespace game {

TEST(Sha256Test, isThatOfTheStandardHoweverTheTextIsCutUp) {
    EXPECT_EQ(Sha256::of(""), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(Sha256::of("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    std::string million(1'000'000, 'a');
    auto* bytes = reinterpret_cast<const uint8_t*>(million.data());
    Sha256 sum;
    // Pieces of 1, 3, 7, 15 and so on, at most 997 bytes, so their ends fall at varying places in
    // a block. The last is cut to fit.
    for (size_t at = 0, size = 1; at < million.size(); at += size, size = size * 2 % 997 + 1)
        sum.update({bytes + at, std::min(size, million.size() - at)});
    EXPECT_EQ(sum.text(), "cdc76e5c9914fb9281a1c7e284d73e67f1809a48a497200e046d39ccc7112cd0");
}

}
