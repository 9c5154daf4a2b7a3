/*
 * Checks the conversions between JSON nodes and typed values, the search by path and a wrapper
 * that reports changes of one value. A conversion that doesn't fit gives an empty optional or
 * writes nothing, while JSON::parse throws.
 */
#include "core/json/JSON.h"
#include "core/spare/JSONValueWrapper.h"

#include <gtest/gtest.h>

namespace game {

TEST(JSONConversion, readsTypedValuesAndLists) {
    JSONNode json = JSONNode::parse(R"({ids:[1, x, 3], name:"a\"b", days:["2024-02-29"], mixed:[1, [2]]})");
    // The x can't be read as a number and becomes 0, so the other items keep their places. A
    // nested list, in contrast, makes the whole conversion fail, as "mixed" shows.
    EXPECT_EQ(json["ids"].as<std::vector<int>>(), (std::vector{1, 0, 3}));
    EXPECT_EQ(json["name"].as<std::string>(), "a\"b");
    EXPECT_EQ(toText(json["days"].as<std::vector<DateTime>>()->at(0)), "2024-02-29 00:00:00");
    EXPECT_FALSE(json["mixed"].as<std::vector<int>>());
    EXPECT_FALSE(json["ids"].as<int>());
    EXPECT_FALSE(json["missing"].as<int>());
    EXPECT_FALSE(json["name"].as(typeid(JSONNode)));
    // Asking for the missing member above didn't create it.
    EXPECT_FALSE(json.containsKey("missing"));
}

TEST(JSONConversion, whatIsWrittenTypedReadsBackTheSame) {
    JSONClass json;
    json["chance"].setAs(0.1f);
    json["names"].setAs(std::vector<std::string>{"a\"b", "c\n"});
    json["flags"].setAs(std::vector<bool>{true, false});
    // Replaces the earlier list instead of adding to it.
    json["flags"].setAs(std::vector<bool>{false});
    // There is no conversion for this type, so not even the key appears in the text.
    json["unknown"].setAs(typeid(JSONNode), 5);
    EXPECT_EQ(json.toString(), R"({"chance":0.1, "names":[ "a\"b", "c\n" ], "flags":[ false ]})");
    EXPECT_EQ(JSONNode::parse(json.toString())["names"].as<std::vector<std::string>>(),
              (std::vector<std::string>{"a\"b", "c\n"}));
}

TEST(JSONConversion, listsOfIdsAreTexts) {
    JSONArray json = ListJsonExtensions::toJson(std::vector{4, 5});
    EXPECT_EQ(json.toString(), R"([ "4", "5" ])");
    std::vector<int> ids = {1};
    // The 1 that was in the list is dropped first.
    ListJsonExtensions::fromJson(ids, json);
    EXPECT_EQ(ids, (std::vector{4, 5}));
}

TEST(JSON, findsNodesByPath) {
    JSONNode json = JSONNode::parse(R"({a:{b:[null], c:5}})");
    EXPECT_EQ(JSON::parseJsonPath(json, "a.c").asInt(), 5);
    EXPECT_EQ(JSON::parseJsonPath(json, "."), json);
    EXPECT_EQ(JSON::parseJsonPath(json, ""), json);
    EXPECT_EQ(JSON::parseJsonPath(json, "a.x.c"), nullptr);
    EXPECT_EQ(JSON::parseJsonPath(nullptr, "a"), nullptr);

    json["a"]["d"] = "null";
    // The text "null" counts as null too, which is why parse throws for it below.
    EXPECT_TRUE(JSON::isNull(json["a"], "d"));
    EXPECT_EQ(JSON::parse<int>(json["a"], "c"), 5);
    EXPECT_EQ(JSON::parse<int>(json["a"]["c"], ""), 5);
    EXPECT_THROW(JSON::parse<int>(json["a"], "d"), JSONError);
}

TEST(JSONValueWrapper, tellsOfChangesOnly) {
    JSONClass json;
    JSONValueWrapper<int> gold(json, "gold", &JSONNode::asInt, &JSONNode::setInt);
    std::vector<std::string> saved;
    gold.setValueEvent.add([&] { saved.push_back(json.toString()); });
    // A missing member already reads as 0, so this is no change and nothing is saved.
    gold.setValue(0);
    gold.setValue(5);
    gold.setValue(5);
    // By this comparison 5 and 6 are equal, as both give 0 when divided by 10, so the 6 isn't
    // stored.
    gold.setComparator([](int a, int b) { return a / 10 == b / 10; }).setValue(6);
    EXPECT_EQ(gold, 5);
    EXPECT_EQ(saved, std::vector<std::string>{R"({"gold":5})"});
}

TEST(JSONValueWrapper, writesTheTextOfAScalar) {
    JSONNode node = "5";
    JSONValueWrapper<int>(node, &JSONNode::asInt).setValue(7);
    EXPECT_EQ(node.value(), "7");
}

}
