/*
 * Checks that JSON survives being packed into bytes and that damaged bytes end in an exception.
 */
#include "core/spare/JSONBinary.h"

#include "engine/assets/ByteReader.h"

#include <gtest/gtest.h>

namespace game {

TEST(JSONBinary, readsWhatItWrote) {
    JSONNode json = JSONNode::parse(R"({"a":[5, -7, 0.1, 1e300, true, "05", "x"], "é":{"b":[]}})");
    // Numbers and texts stay apart, but 1e300 comes back as a text.
    EXPECT_EQ(JSONBinary::deserialize(JSONBinary::serialize(json)).toString(),
              R"({"a":[ 5, -7, 0.1, "1e300", true, "05", "x" ], "é":{"b":[  ]}})");

    JSONClass small;
    small["a"] = 258;
    // 258 is 1 * 256 + 2, stored lowest byte first as 2, 1, 0, 0.
    EXPECT_EQ(JSONBinary::serialize(small), (Bytes{2, 1, 0, 0, 0, 1, 'a', 4, 2, 1, 0, 0}));
}

TEST(JSONBinary, refusesDamagedBytes) {
    EXPECT_THROW(JSONBinary::deserialize(Bytes{}), DamagedData);
    EXPECT_THROW(JSONBinary::deserialize(Bytes{1, 255, 255, 255, 127}), DamagedData);
    EXPECT_THROW(JSONBinary::deserialize(Bytes{9}), JSONError);
    Bytes deep;
    // Such deep nesting must be refused before it can exhaust the stack.
    for (int i = 0; i < 100'000; i++) deep.insert(deep.end(), {1, 1, 0, 0, 0});
    EXPECT_THROW(JSONBinary::deserialize(deep), JSONError);
}

}
