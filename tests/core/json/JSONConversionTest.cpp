#include "core/json/JSON.h"
#include "core/json/JSONValueWrapper.h"

#include <gtest/gtest.h>

namespace game {

TEST(JSONConversion, readsTypedValuesAndLists) {
    JSONNode json = JSONNode::Parse(R"({ids:[1, x, 3], name:"a\"b", days:["2024-02-29"], mixed:[1, [2]]})");
    EXPECT_EQ(json["ids"].As<std::vector<int>>(), (std::vector{1, 0, 3}));
    EXPECT_EQ(json["name"].As<std::string>(), "a\"b");
    EXPECT_EQ(toText(json["days"].As<std::vector<DateTime>>()->at(0)), "2024-02-29 00:00:00");
    EXPECT_FALSE(json["mixed"].As<std::vector<int>>());
    EXPECT_FALSE(json["ids"].As<int>());
    EXPECT_FALSE(json["missing"].As<int>());
    EXPECT_FALSE(json["name"].As(typeid(JSONNode)));
    EXPECT_FALSE(json.ContainsKey("missing"));
}

TEST(JSONConversion, whatIsWrittenTypedReadsBackTheSame) {
    JSONClass json;
    json["chance"].SetAs(0.1f);
    json["names"].SetAs(std::vector<std::string>{"a\"b", "c\n"});
    json["flags"].SetAs(std::vector<bool>{true, false});
    json["flags"].SetAs(std::vector<bool>{false});
    json["unknown"].SetAs(typeid(JSONNode), 5);
    EXPECT_EQ(json.ToString(), R"({"chance":0.1, "names":[ "a\"b", "c\n" ], "flags":[ false ]})");
    EXPECT_EQ(JSONNode::Parse(json.ToString())["names"].As<std::vector<std::string>>(),
              (std::vector<std::string>{"a\"b", "c\n"}));
}

TEST(JSONConversion, listsOfIdsAreTexts) {
    JSONArray json = ListJsonExtensions::ToJson(std::vector{4, 5});
    EXPECT_EQ(json.ToString(), R"([ "4", "5" ])");
    std::vector<int> ids = {1};
    ListJsonExtensions::FromJson(ids, json);
    EXPECT_EQ(ids, (std::vector{4, 5}));
}

TEST(JSON, findsNodesByPath) {
    JSONNode json = JSONNode::Parse(R"({a:{b:[null], c:5}})");
    EXPECT_EQ(JSON::parseJsonPath(json, "a.c").AsInt(), 5);
    EXPECT_EQ(JSON::parseJsonPath(json, "."), json);
    EXPECT_EQ(JSON::parseJsonPath(json, ""), json);
    EXPECT_EQ(JSON::parseJsonPath(json, "a.x.c"), nullptr);
    EXPECT_EQ(JSON::parseJsonPath(nullptr, "a"), nullptr);

    json["a"]["d"] = "null";
    EXPECT_TRUE(JSON::IsNull(json["a"], "d"));
    EXPECT_EQ(JSON::Parse<int>(json["a"], "c"), 5);
    EXPECT_EQ(JSON::Parse<int>(json["a"]["c"], ""), 5);
    EXPECT_THROW(JSON::Parse<int>(json["a"], "d"), JSONError);
}

TEST(JSONValueWrapper, tellsOfChangesOnly) {
    JSONClass json;
    JSONValueWrapper<int> gold(json, "gold", &JSONNode::AsInt, &JSONNode::SetInt);
    std::vector<std::string> saved;
    gold.SetValueEvent.add([&] { saved.push_back(json.ToString()); });
    gold.SetValue(0);
    gold.SetValue(5);
    gold.SetValue(5);
    gold.SetComparator([](int a, int b) { return a / 10 == b / 10; }).SetValue(6);
    EXPECT_EQ(gold, 5);
    EXPECT_EQ(saved, std::vector<std::string>{R"({"gold":5})"});
}

TEST(JSONValueWrapper, writesTheTextOfAScalar) {
    JSONNode node = "5";
    JSONValueWrapper<int>(node, &JSONNode::AsInt).SetValue(7);
    EXPECT_EQ(node.Value(), "7");
}

}
