/*
 * Checks Base64 in both directions with zero, one and two padding signs, and then what decode()
 * overlooks or turns down.
 */
#include "core/util/Base64.h"

#include <gtest/gtest.h>

namespace game {

TEST(Base64, writesAndReadsAllLengths) {
    std::pair<std::string, const char*> cases[] = {
        {"", ""},        {"f", "Zg=="},        {"fo", "Zm8="},
        {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}, {"\xFB\xFF\xFE", "+//+"}};
    for (auto& [plain, text] : cases) {
        Bytes bytes(plain.begin(), plain.end());
        EXPECT_EQ(Base64::encode(bytes), text);
        EXPECT_EQ(Base64::decode(text), bytes);
    }
    EXPECT_EQ(Base64::decode(" Zm\n9v "), (Bytes{'f', 'o', 'o'}));
    // Wrong padding, text after the padding and foreign signs give no bytes at all.
    for (auto text : {"Zg=", "Z", "Zg==Zg==", "Z===", "Zm9*"}) EXPECT_FALSE(Base64::decode(text)) << text;
}

}
