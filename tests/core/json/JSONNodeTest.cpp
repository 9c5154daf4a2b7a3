/*
 * Checks how JSON nodes are built, read, changed and written out. Nodes act as handles: a member
 * that doesn't exist yet can be held and written to, and the write then creates it in its parent.
 * Much depends on which calls create a member and which leave no trace, on how texts are read as
 * numbers, and on when a value is written in quotation marks.
 */
#include "core/json/JSONNode.h"

#include <gtest/gtest.h>

namespace game {

TEST(JSONNode, makesWhatIsWrittenToAndKeepsTheOrder) {
    JSONClass json;
    json["player"]["name"] = "Ann";
    json["player"]["gold"].setInt(5);
    json["lives"][0] = 1.5;
    // A place outside the list appends, so this becomes the second item.
    json["lives"][-1] = true;
    json["lives"][0] = 100000.0f;
    json["player"]["name"] = "Bea \"B\"";
    EXPECT_EQ(json.toString(), R"({"player":{"name":"Bea \"B\"", "gold":5}, "lives":[ 100000, true ]})");
    // Written with an indent, the numbers and the bool stand in quotation marks too, unlike in the
    // short form.
    EXPECT_EQ(
        json.toString("> "),
        "{\n>    \"player\" : {\n>       \"name\" : \"Bea \\\"B\\\"\", \n>       \"gold\" : \"5\"\n>    }, \n"
        ">    \"lives\" : [ \n>       \"100000\", \n>       \"true\"\n>    ]\n> }");
}

TEST(JSONNode, aMissingMemberIsNothingUntilAReadMakesIt) {
    JSONClass json;
    EXPECT_EQ(json["a"], nullptr);
    EXPECT_EQ(json["a"]["b"].value(), "");
    EXPECT_EQ(json["a"]["b"].asLong(), 0);
    // Comparing, value and asLong have left no trace.
    EXPECT_EQ(json.count(), 0);

    // asInt, asBool and asArray do store their default, and the parent "a" is made along the way.
    // setValue on a missing member stores nothing, so "e" doesn't appear.
    EXPECT_EQ(json["a"]["b"].asInt(), 0);
    EXPECT_FALSE(json["c"].asBool());
    EXPECT_EQ(json["d"].asArray().count(), 0);
    json["e"].setValue("not there");
    EXPECT_EQ(json.toString(), R"({"a":{"b":0}, "c":false, "d":[  ]})");
}

TEST(JSONNode, aHandleOfAMissingMemberBecomesThatMember) {
    JSONClass json;
    JSONNode player = json["player"];
    // The first write puts the object into json; the handle then stands for that object, so the
    // second write joins it.
    player["gold"] = 1;
    player["gems"] = 2;
    EXPECT_EQ(json["player"], player);
    EXPECT_EQ(json.toString(), R"({"player":{"gold":1, "gems":2}})");
}

TEST(JSONNode, storesNothingForAMissingMember) {
    JSONClass json;
    // "a" is stored as null, and "b" isn't created by being read. A later write into "a" turns the
    // null into an object.
    json["a"] = json["b"];
    EXPECT_EQ(json["a"], nullptr);
    EXPECT_EQ(json.toString(), R"({"a":null})");
    json["a"]["x"] = 1;
    EXPECT_EQ(json.toString(), R"({"a":{"x":1}})");
}

TEST(JSONNode, scalarsAndNothingIgnoreWhatDoesNotFit) {
    JSONNode text = "x", nothing;
    text["a"] = 1;
    text.add("b");
    // This node belongs to no parent, so there is no place where a write could create something.
    nothing["a"]["b"] = 1;
    nothing.add(2);
    EXPECT_EQ(text.toString(), "x");
    EXPECT_EQ(nothing, nullptr);
    EXPECT_EQ(nothing["a"].asInt(), 0);
    EXPECT_EQ(text.asObject(), nullptr);
}

TEST(JSONNode, readsNumbersFromTexts) {
    struct {
        const char* text;
        int whole;
        double number;
        bool yes;
    } cases[] = {
        {"5", 5, 5, true},         {" +5\t", 5, 5, true},  {"-7", -7, -7, true},
        {"1.5", 0, 1.5, false},    {"1e2", 0, 100, false}, {"0", 0, 0, false},
        {" TRUE ", 0, 0, true},    {"yes", 0, 0, false},   {"+-5", 0, 0, false},
        {"5x", 0, 0, false},       {"", 0, 0, false},      {"2147483648", 0, 2147483648, false},
        {"infinity", 0, 0, false}, {"nan", 0, 0, false},   {"1e999", 0, 0, false},
        {"0x10", 0, 0, false},     {"18.0", 18, 18, true}, {"-3.00 ", -3, -3, true},
        {"1.0.0", 0, 0, false},    {".0", 0, 0, false},
    };
    for (auto& c : cases) {
        JSONNode node = c.text;
        EXPECT_EQ(node.asInt(), c.whole) << c.text;
        EXPECT_EQ(node.asDouble(), c.number) << c.text;
        EXPECT_EQ(node.asFloat(), float(c.number)) << c.text;
        EXPECT_EQ(node.asBool(), c.yes) << c.text;
    }
    EXPECT_EQ(JSONNode("4294967295").asUInt(), 4294967295u);
    EXPECT_EQ(JSONNode("-9223372036854775808").asLong(), std::numeric_limits<int64_t>::min());
}

TEST(JSONNode, numbersReadBackAsTheyWere) {
    // Includes the smallest and the largest double, as the text must hold enough digits to give
    // back exactly the same value.
    for (double value : {0.1, -1e-7, 1.0 / 3, 123456789012345.0, 1e15, 5e-324, 1.7976931348623157e308})
        EXPECT_EQ(JSONNode(value).asDouble(), value);
    // A float is written with the digits a float needs, not with those of the double nearest to
    // it.
    EXPECT_EQ(JSONNode(0.1f).toString(), "0.1");
    EXPECT_EQ(JSONNode(3e9).asLong(), 3000000000);
}

TEST(JSONNode, aWriteDecidesAboutTheQuotationMarks) {
    JSONNode json = JSONNode::parse("[1, 1, 1, 1]");
    // Parsed values are written in quotation marks. setInt and setBool drop them; setLong and
    // setValue keep what the node had, so the second item stays quoted and "maybe" follows the
    // bool without quotes. The last one is new and gets none.
    json[0].setInt(2);
    json[1].setLong(2);
    json[2].setValue("2");
    json[3].setBool(true);
    json[3].setValue("maybe");
    json[7].setLong(3);
    EXPECT_EQ(json.toString(), R"([ 2, "2", "2", maybe, 3 ])");
}

TEST(JSONNode, objectsAreAlsoReachedByPlace) {
    JSONNode json = JSONNode::parse("{a:1, b:2, c:3}");
    json[1] = 5;
    // Unlike in a list, a place outside an object is ignored, since there is no key to store the
    // value under.
    json[3] = 6;
    json[-1] = 6;
    EXPECT_EQ(json[3], nullptr);
    EXPECT_EQ(json.remove(0).asInt(), 1);
    EXPECT_EQ(json.remove(json["c"]).asInt(), 3);
    EXPECT_EQ(json.remove("z"), nullptr);
    EXPECT_EQ(json.toString(), R"({"b":5})");
}

TEST(JSONNode, itemsWithoutAKeyGetAUniqueOne) {
    JSONClass json;
    json.add(1);
    // An empty key counts as none. Each of the two items gets a key of its own, 36 characters long
    // in the form of a GUID.
    json.add("", 2);
    auto keys = json.getKeys();
    ASSERT_EQ(keys.size(), 2u);
    EXPECT_NE(keys[0], keys[1]);
    EXPECT_EQ(keys[0].size(), 36u);
    EXPECT_EQ(keys[0].find_first_not_of("0123456789abcdef-"), std::string::npos);
}

TEST(JSONNode, includeSharesTheMembers) {
    JSONNode json = JSONNode::parse("{a:1, b:2}"), other = JSONNode::parse("{c:{}, a:3}");
    // "a" takes the new value but keeps its place. "c" is shared, not copied, so the later write
    // through `other` shows up in json.
    json.include(other);
    other["c"]["x"] = 1;
    EXPECT_EQ(json.toString(), R"({"a":"3", "b":"2", "c":{"x":1}})");
}

TEST(JSONNode, largeObjectsStayRightThroughAddingAndRemoving) {
    JSONClass json;
    for (int i = 0; i < 1000; i++) json[std::to_string(i)] = i;
    // Removing from the middle again and again moves the remaining members, and looking them up by
    // key must still find the right ones.
    for (int i = 0; i < 1000; i += 3) EXPECT_EQ(json.remove(std::to_string(i)).asInt(), i);
    for (int i = 0; i < 1000; i++) {
        EXPECT_EQ(json.containsKey(std::to_string(i)), i % 3 != 0);
        EXPECT_EQ(json[std::to_string(i)].value(), i % 3 ? std::to_string(i) : "");
    }
    // "0" was removed, so the keys now begin with "1" and "2".
    EXPECT_EQ(json.getKeys()[1], "2");
}

}
