/*
 * Sends small texts through JSONNode::parse and compares what toString writes back, which pins
 * down how leniently the parser reads: scalars come back quoted, and missing commas, quotes or
 * closing brackets are tolerated. A second table holds texts that end in a JSONError, while
 * JSON::objectOf turns such texts, and those that hold no object, into an empty object. The
 * readable texts also go to the fuzzer's entry point.
 */
#include "core/json/JSON.h"

#include <gtest/gtest.h>

// C linkage keeps the parameter types out of the symbol, so the linker won't notice if this
// declaration differs from the definition.
extern "C" int llvmFuzzerTestOneInput(const uint8_t* data, size_t size);

namespace game {

TEST(JSONText, readsAndWrites) {
    // Null depends on its place: {"a":"null", "b":[null]} loses a, even though it is quoted, but b
    // keeps an element "null". A repeated key stays at its first place with its last value. A
    // value without a key goes to the key before it, so {1, "a":2, 3} ends with a = 3.
    struct {
        const char *text, *result;
    } cases[] = {
        {R"({"a":1, "b":null})", R"({"a":"1"})"},
        {R"({"a":"null", "b":[null]})", R"({"b":[ "null" ]})"},
        {R"([1, 5.0, true, "x", ""])", R"([ "1", "5.0", "true", "x", "" ])"},
        {"{}", "{}"},
        {"[]", "[  ]"},
        {R"({"a":1, "b":2, "a":3})", R"({"a":"3", "b":"2"})"},
        // escapes
        {R"(["\n\u0041\/\"\\\t\q"])", R"([ "\nA/\"\\\tq" ])"},
        {R"(["\u00e9\u20AC\ud83d\ude00", "\ud83dx", "\ud83d\u0041", "\ude00", "\uzzzzx"])",
         R"([ "é€😀", "�x", "�A", "�", "x" ])"},
        {"[\"a\nb\r\nc\td\"]", R"([ "abc\td" ])"},
        {"[\"\x01\xc3\xa9\x7f\"]", "[ \"\x01\xc3\xa9\x7f\" ]"},
        // comments
        {"// {x\n{/* } */\"a\":1, // b, c\n \"b\":\"//x/*\"}", R"({"a":"1", "b":"//x/*"})"},
        {"[1 /* /*/ 2 */, 3 / 4 * 5]", R"([ "1", "3/4*5" ])"},
        // what strict JSON refuses
        {"{a:1 2, 'b':x}", R"({"a":"12", "'b'":"x"})"},
        {R"({"a":"1" "b":2})", R"({"1b":"2"})"},
        {R"({" a " : "x"y, " ":5})", R"({"a":"xy"})"},
        {R"({"a":})", R"({"a":""})"},
        {R"({1, "a":2, 3})", R"({"a":"3"})"},
        {R"({"a":[1,2})", R"({"a":[ "1", "2" ]})"},
        {R"({"a":{"b":[1})", R"({"b":[ "1" ]})"},
        {R"('{"a":1}')", R"({"a":"1"})"},
        {"[1][2]", R"([ "2" ])"},
        // no object or array
        {"", ""},
        {"5", ""},
        {R"("x")", ""},
    };
    for (auto& c : cases) {
        EXPECT_EQ(JSONNode::parse(c.text).toString(), c.result) << c.text;
        llvmFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(c.text), std::strlen(c.text));
    }
}

TEST(JSONText, refusesWhatItCannotRead) {
    // One bracket more than maxDepth, the smallest depth that must be refused.
    std::string deep(JSONNode::maxDepth + 1, '[');
    std::pair<std::string, const char*> cases[] = {
        {"{}}", "JSON Parse: Too many closing brackets"},
        {R"({"a":"b)", "JSON Parse: Quotation marks seems to be messed up."},
        {"[\\", "JSON Parse: The text ends inside an escape"},
        {R"(["\u12)", "JSON Parse: The text ends inside an escape"},
        {deep, "JSON Parse: Too many open brackets"},
    };
    for (auto& [text, message] : cases) {
        try {
            JSONNode::parse(text);
            ADD_FAILURE() << text;
        } catch (const JSONError& error) {
            EXPECT_STREQ(error.what(), message) << text;
        }
    }
}

TEST(JSONText, whatHoldsNoObjectReadsAsAnEmptyOne) {
    EXPECT_EQ(JSON::objectOf(R"({"a":1})").toString(), R"({"a":"1"})");
    for (auto* text : {"", "5", "[1]", "null", "{\"a", "}"})
        EXPECT_EQ(JSON::objectOf(text).toString(), "{}") << text;
}

// Texts that would take hours or all memory if each value copied or compared the key before it.
TEST(JSONText, endlessKeysCostNoMoreThanTheirLength) {
    std::string key(500'000, 'k'), many;
    for (int i = 0; i < 100'000; i++) many += "{1},";
    // The array gets the 1 after the first key and the 100,000 objects, so 100,001 elements. In
    // braces only the two long keys name members, and the objects that follow without a key add
    // none.
    EXPECT_EQ(JSONNode::parse("[" + key + "a:1," + key + "b:" + many + "]").count(), 100'001);
    EXPECT_EQ(JSONNode::parse("{" + key + "a:1," + key + "b:" + many + "}").count(), 2);
}

}
