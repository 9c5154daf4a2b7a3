/*
 * Compares MD5 and SHA-1 with known sums, including texts of 60 and 64 letters, whose padding
 * needs a second block of 64 bytes.
 */
#include "core/util/Digest.h"

#include <gtest/gtest.h>

namespace game {

TEST(DigestTest, givesTheKnownSums) {
    EXPECT_EQ(Digest::toHex(Digest::md5("")), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Digest::toHex(Digest::md5(std::string(60, 'a'))), "cc7ed669cf88f201c3297c6a91e1d18d");
    EXPECT_EQ(Digest::toHex(Digest::sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(Digest::toHex(Digest::sha1(std::string(64, 'a'))), "0098ba824b5c16427bd7a1122a5a442a25ec644d");
}

}
